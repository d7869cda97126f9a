/*
 * Shows the school's grading scales, the remark bands and the coursework splits on one screen, and
 * opens the sheet in which a scale is added or changed. One reading of the scales decides which
 * buttons are offered, fills the sections and is handed on to the splits. The sheet is opened with
 * a scale to change it, or with undefined to write a new one. The right to manage decides only
 * whether the buttons and the change action appear; the scales are listed either way.
 */
import { useQuery } from '@tanstack/react-query';
import { assessment } from '@/client/endpoints/assessment';
import { useCan } from '@/shell/access';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Reading } from '@/ui/Reading';
import { oneOf } from '@/ui/schoolLists';
import { useCurriculum } from '@/ui/schoolYear';
import { Screen } from '@/ui/Screen';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { RemarkBands } from './RemarkBands';
import { highestFirst, type GradingScale } from './scale';
import { ScaleSection } from './ScaleSection';
import { ScaleSheet } from './ScaleSheet';
import { scalesQuery } from './scalesQuery';
import { Splits } from './Splits';

/** How a mark becomes a grade, what cards say about it, and how much of it is coursework. */
export function GradingScreen() {
  const mayManage = useCan()('academic:manage');
  const scales = useQuery(scalesQuery);
  const curriculum = useCurriculum();
  // Undefined is a proper value here: it stands for a new scale, and ScaleSheet then starts from
  // an empty form.
  const editing = useSheet<GradingScale | undefined>(oneOf(scales));
  const adopt = useChange(() => assessment.seedScale<GradingScale>(), {
    touches: [['assessment']],
    // Both lines come from the scale that was answered, so the number of bands is the one really
    // adopted.
    done: ({ name, bands }) => [`${name} adopted`, `${bands.length} bands.`],
    failed: 'Could not adopt the national scale',
    // Reads the list afresh through the query function instead of taking it from the cache.
    // Adopting is offered only while no scale is listed, so the first one found is taken for the
    // adopted one; an empty list gives undefined.
    lookUp: async () => (await scalesQuery.queryFn()).items[0],
    waits: true,
  });
  // Empty while the scales are loading as well as when there are none, so the button for the
  // national scale also asks for scales.data. Without that it would show before the list has been
  // read.
  const listed = scales.data?.items ?? [];

  return (
    <>
      <Screen title="Grading" shows={[scales]}>
        <Text variant="subhead" tone="secondary">
          How a mark becomes a letter, and how much of a subject’s mark comes from coursework rather than the
          examination.
        </Text>
        {mayManage && (
          <ButtonPair>
            {scales.data && !listed.length && (
              <Button
                variant="tinted"
                label="Use the national scale"
                busy={adopt.busy}
                onPress={() => adopt.run()}
              />
            )}
            <Button
              variant="outline"
              icon="plus"
              label="Add a scale"
              onPress={() => editing.open(undefined)}
            />
          </ButtonPair>
        )}
        <Reading of={scales} inForm>
          {({ items }) =>
            items.length ? (
              items.map(scale => (
                <ScaleSection
                  key={scale.id}
                  scale={scale}
                  bands={highestFirst(scale.bands)}
                  onChange={mayManage ? () => editing.open(scale) : undefined}
                />
              ))
            ) : (
              <Banner
                tone="caution"
                title="No grading scale is set"
                detail={`Nothing turns a mark out of 100 into a letter or a grade point.${mayManage ? ' Adopt the national scale, or write your own.' : ''}`}
              />
            )
          }
        </Reading>
        <RemarkBands />
        <Splits scales={listed} gradeLevels={curriculum.data?.gradeLevels ?? []} />
      </Screen>
      {editing.show((scale, close) => (
        <ScaleSheet editing={scale} onClose={close} />
      ))}
    </>
  );
}
