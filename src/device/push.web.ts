import type { PushFacility } from './push';

/** The school's messages go to phones. */
export const pushFacility = async (): Promise<PushFacility | undefined> => undefined;
