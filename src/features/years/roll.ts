/** What shows who is at the school, in which class and with which photograph: read again wherever that has changed. */
export const ROLL = [['student'], ['students'], ['academic'], ['id-cards']];
