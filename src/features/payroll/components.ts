/*
 * Defines a salary component and turns its flags into the words, icon and status label that a list
 * can show. The helpers are pure and read nothing but the component.
 */
import { formatBirr } from '@/ui/money';
import { dotted, humanise } from '@/ui/words';

/** An allowance or a deduction that goes onto payslips. */
export interface SalaryComponent {
  id: string;
  name: string;
  /** Payslips quote it. */
  code: string;
  kind: 'ALLOWANCE' | 'DEDUCTION';
  basis: 'FIXED' | 'PERCENT_OF_BASIC';
  /**
   * Read according to basis: "10" is 10% of basic pay under PERCENT_OF_BASIC and an amount in birr
   * under FIXED.
   */
  value: string;
  isTaxable: boolean;
  isPensionable: boolean;
  appliesToAll: boolean;
  /** False once withdrawn. */
  isActive: boolean;
}

export const describe = ({ basis, value, isTaxable, isPensionable, appliesToAll }: SalaryComponent) =>
  dotted(
    basis === 'PERCENT_OF_BASIC' ? `${value}% of basic` : formatBirr(value),
    isTaxable ? 'taxable' : 'not taxed',
    isPensionable && 'pensionable',
    appliesToAll && 'everybody',
  );

/**
 * Withdrawal changes only the hue, to slate; the icon still tells an allowance from a deduction.
 */
export const iconOf = ({ kind, isActive }: SalaryComponent) => {
  const isAllowance = kind === 'ALLOWANCE';
  return {
    icon: isAllowance ? 'plus' : 'refund',
    hue: !isActive ? 'slate' : isAllowance ? 'green' : 'rose',
  } as const;
};

/**
 * Activity is checked first, so a withdrawn allowance reads "Withdrawn", not as an allowance.
 */
export const standingOf = ({ kind, isActive }: SalaryComponent) =>
  isActive
    ? ({ label: humanise(kind), tone: kind === 'ALLOWANCE' ? 'positive' : 'neutral' } as const)
    : ({ label: 'Withdrawn', tone: 'critical' } as const);
