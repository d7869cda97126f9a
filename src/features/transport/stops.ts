import { isTime } from '@/ui/calendar';

interface TypedStop {
  name: string;
  pickupTime: string;
}

export const FIRST_STOP: TypedStop = { name: '', pickupTime: '06:45' };

/** The next line begins with the time of the last one: the bus comes a little later. */
export const nextStop = (stops: readonly TypedStop[]): TypedStop => ({
  name: '',
  pickupTime: stops.at(-1)?.pickupTime ?? FIRST_STOP.pickupTime,
});

const isNamed = ({ name }: TypedStop) => !!name.trim();

/** Lines without a name are not sent, so their times don't matter. */
export const hasWrongTime = (stop: TypedStop) => isNamed(stop) && !isTime(stop.pickupTime);

export const stopsToSend = (stops: readonly TypedStop[]) =>
  stops.filter(isNamed).map((stop, sequence) => ({ ...stop, sequence }));
