import { Button, type ButtonProps } from '@/ui/Button';
import type { BookingDesk, ReasonAsk } from './useBookingDesk';

type AskButtonProps = Pick<ButtonProps, 'label' | 'variant' | 'style'> &
  Omit<ReasonAsk, 'confirm'> & {
    desk: BookingDesk;
    /** What the sheet's own button says, where it isn't the same. */
    confirm?: string;
  };

/** Opens the sheet of a step that asks for words first. */
export const AskButton = ({ desk, label, variant = 'plain', style, ...step }: AskButtonProps) => (
  <Button
    variant={variant}
    label={label}
    onPress={() => desk.ask({ confirm: label, ...step })}
    style={style}
  />
);
