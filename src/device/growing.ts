/** Lets an input of several lines grow with its text; on the phone it does so by itself. */
export const growing = {};
