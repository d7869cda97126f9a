/** What tells who is at the school and in which class: read again wherever that has changed. */
export const ROLL = [['student'], ['students'], ['academic']];
