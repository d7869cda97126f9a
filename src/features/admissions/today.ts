/** The day as the school's server counts it. */
export const today = () => new Date().toISOString().slice(0, 10);
