/** What was typed cannot be sent as it stands; the message says why. */
export class FormError extends Error {}
