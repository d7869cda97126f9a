/*
 * Lists the tax bands from a query its parent owns, and offers those who may change them a sheet
 * to replace the schedule. The sheet's state is given a function that refetches the bands, with
 * throwOnError so that a failed refetch rejects instead of resolving with the older data.
 */
import type { UseQueryResult } from '@tanstack/react-query';
import { formatBirr } from '@/ui/money';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { useSheet } from '@/ui/useSheet';
import { inOnePiece } from '@/ui/words';
import type { TaxBand } from './payroll';
import { TaxBandsSheet } from './TaxBandsSheet';

type TaxBandsProps = { reading: UseQueryResult<{ bands: TaxBand[] }>; mayChange: boolean };

/** The schedule that income tax is worked out with. */
export function TaxBands({ reading, mayChange }: TaxBandsProps) {
  // Who changes the schedule replaces all of it, and so has to see it as it is now.
  const changing = useSheet<TaxBand[]>(
    async () => (await reading.refetch({ throwOnError: true })).data?.bands,
  );
  // Undefined until the first successful load, so the Change action stays away until there are
  // bands to open the sheet with, even for somebody who may change them.
  const { data } = reading;
  // Bands carry no id, so rows are keyed by position. A null upTo marks the open top band: from
  // 601 with no ceiling reads as that amount "and above", while any other band reads "from to
  // upTo".
  return (
    <>
      <Section
        title="Income tax bands"
        footer="Employment income tax, Proclamation 979/2016. Monthly figures in birr."
        action={mayChange && data ? { label: 'Change', onPress: () => changing.open(data.bands) } : undefined}
      >
        <Reading of={reading}>
          {({ bands }) =>
            bands.map(({ fromAmount, upTo, ratePercent, deduction }, index) => (
              <Row
                key={index}
                title={
                  upTo === null
                    ? `${formatBirr(fromAmount)} and above`
                    : `${inOnePiece(formatBirr(fromAmount))} to ${inOnePiece(formatBirr(upTo))}`
                }
                detail={`Deduction ${formatBirr(deduction)}`}
                accessory={<Pill tone="accent" label={`${ratePercent}%`} />}
              />
            ))
          }
        </Reading>
      </Section>
      {changing.show((current, close) => (
        <TaxBandsSheet current={current} onClose={close} />
      ))}
    </>
  );
}
