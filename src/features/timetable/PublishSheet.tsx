/*
 * Asks for a reason and publishes a draft with it. The tick that accepts the gaps is held by the
 * caller and comes in as a value, so it is both a condition checked before sending and a part of
 * the request. Confirming runs in order: first the check for unaccepted gaps, then `publish.send`,
 * whose failure passes on to the sheet.
 */
import { timetable } from '@/client/endpoints/timetable';
import { ToldError } from '@/client/errorText';
import { Banner } from '@/ui/Banner';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { standsIn } from '@/ui/schoolLists';
import { SwitchField } from '@/ui/SwitchRow';
import { useChange } from '@/ui/useChange';
import type { TimetableCheck } from './Readiness';
import { versionsQuery } from './versionsQuery';
import type { TimetableVersion } from './week';

type PublishSheetProps = {
  draft: TimetableVersion;
  academicYearId: string;
  check: TimetableCheck;
  acceptShortfall: boolean;
  onAcceptShortfall: (accept: boolean) => void;
  onClose: () => void;
};

/** Makes a draft the timetable that the school follows. What it lacks has to be accepted first. */
export function PublishSheet({
  draft: { id, name },
  academicYearId,
  check: { ready, shortfalls },
  acceptShortfall,
  onAcceptShortfall,
  onClose,
}: PublishSheetProps) {
  // `acceptShortfall` travels with the reason, so the server learns of the acceptance too.
  // `lookUp` names where the outcome can be read: the year's versions, in which this very id then
  // stands as PUBLISHED. The status is part of the test because the draft is in that list
  // beforehand as well.
  const publish = useChange((reason: string) => timetable.publish(id, { reason, acceptShortfall }), {
    touches: [['timetable']],
    done: ['Timetable published', 'The previous version has been archived.'],
    waits: true,
    lookUp: standsIn(
      versionsQuery(academicYearId),
      version => version.id === id && version.status === 'PUBLISHED',
    ),
  });
  const gaps = shortfalls.length;
  return (
    <ReasonSheet
      onClose={onClose}
      title="Publish this timetable"
      about={name}
      description="It replaces the timetable the school is currently following. Every teacher, student and parent sees the new week."
      confirmLabel="Publish"
      placeholder="Second-term timetable, agreed at the academic committee"
      onConfirm={async reason => {
        // The gaps are judged by `ready`, not by the length of the list. Throwing leaves the
        // function before `send`, so no request is made until the switch is on.
        if (!ready && !acceptShortfall) {
          throw new ToldError('Tick “Publish with these gaps” first, or fill them.');
        }
        // Awaited, so that the promise given to the sheet settles with the request and a rejection
        // is not lost.
        await publish.send(reason);
      }}
    >
      {!ready && (
        <>
          <Banner
            tone="caution"
            title={gaps === 1 ? '1 subject is short of periods' : `${gaps} subjects are short of periods`}
            detail="You can publish anyway and fill the gaps later, but it has to be said out loud."
          />
          <SwitchField title="Publish with these gaps" value={acceptShortfall} onChange={onAcceptShortfall} />
        </>
      )}
    </ReasonSheet>
  );
}
