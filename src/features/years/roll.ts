/** What shows who is at the school, in whose care, in which class and with which photograph: read again wherever that has changed. */
export const ROLL = [['student'], ['students'], ['guardians'], ['academic'], ['id-cards']];
