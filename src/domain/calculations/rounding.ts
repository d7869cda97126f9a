/** To the nearest whole number, a half away from zero: what bookkeepers expect of a negative amount too. */
export const roundHalfAway = (value: number) => Math.sign(value) * Math.round(Math.abs(value));
