/**
 * A number with a comma between the thousands. It is rounded as the number it really is (1.005 lies just
 * below the half and gives 1.00), which the platform's own grouping doesn't do.
 */
export function grouped(value: number, decimals: number, { keepZeros = true } = {}): string {
  const [whole = '', fraction = ''] = value.toFixed(decimals).split('.');
  const shown = keepZeros ? fraction : fraction.replace(/0+$/, '');
  return whole.replace(/\B(?=(\d{3})+$)/g, ',') + (shown && `.${shown}`);
}
