/*
 * Lists the campuses, with the closed ones on request, and lets those with the right open, change
 * or close one. Two sheets work in turn: the form for opening and changing, and a second that asks
 * for a reason before closing. The form can't close a campus itself; it calls back here, and this
 * screen swaps one sheet for the other. Confirming the reason then sends the campus and the reason
 * together.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { branches, type Branch } from '@/client/endpoints/branches';
import { useCan } from '@/shell/access';
import { Fab } from '@/ui/Fab';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Row } from '@/ui/Row';
import { oneOf, standsIn } from '@/ui/schoolLists';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { SwitchField } from '@/ui/SwitchRow';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { dotted, humanise, inOnePiece } from '@/ui/words';
import { campusesQuery } from './campusesQuery';
import { CampusSheet } from './CampusSheet';

/** Every place the school teaches at. */
export function CampusesScreen() {
  // This one permission governs everything that writes here. Without it the rows can't be pressed
  // and the button for opening a campus is absent, so neither sheet can be reached.
  const mayManage = useCan()('branch:create');
  const [showsClosed, setShowsClosed] = useState(false);
  // The switch is part of the query key, so the lists with and without closed campuses are cached
  // apart.
  const campuses = useQuery(campusesQuery(showsClosed));
  // An undefined value is meaningful here: the sheet is shown for a new campus, whereas a Branch
  // means changing that one. The closing sheet below always needs a Branch.
  const form = useSheet<Branch | undefined>(oneOf(campuses));
  const closing = useSheet<Branch>();
  // The whole campus is passed in though only its id and the reason are sent, because the message
  // needs the name. The look-up reads the list that includes closed campuses: once closed, a
  // campus would be missing from the other list and could not be found as inactive.
  const close = useChange(({ id, reason }: Branch & { reason: string }) => branches.close(id, reason), {
    touches: [['branches']],
    about: ({ id }) => id,
    lookUp: standsIn(campusesQuery(true), (campus, { id }) => campus.id === id && !campus.isActive),
    done: (_, { name }) => `${name} closed`,
  });

  return (
    <>
      <Screen title="Campuses" shows={[campuses]}>
        <Text variant="footnote" tone="secondary">
          Every place the school teaches. A class, an enrolment, a fee and a timetable each name one.
        </Text>
        <SwitchField title="Show closed campuses" value={showsClosed} onChange={setShowsClosed} />
        <Reading
          of={campuses}
          empty={{
            icon: 'building',
            title: 'No campuses',
            detail: 'A school needs at least one place to teach before it can open a class.',
          }}
        >
          {({ items }) => (
            <Section title={plural(items.length, 'campus', 'campuses')}>
              {items.map(campus => (
                <Row
                  key={campus.id}
                  icon="building"
                  hue={campus.isActive ? 'indigo' : 'slate'}
                  title={campus.name}
                  detail={dotted(
                    campus.code,
                    humanise(campus.branchType),
                    campus.city,
                    inOnePiece(`${campus.studentCount} students`),
                    inOnePiece(`${campus.classCount} classes`),
                  )}
                  note={standing(campus)}
                  onPress={mayManage ? () => form.open(campus) : undefined}
                />
              ))}
            </Section>
          )}
        </Reading>
      </Screen>
      {mayManage && <Fab label="Open a campus" onPress={() => form.open(undefined)} />}

      {form.show((campus, done) => (
        <CampusSheet
          editing={campus}
          onClose={done}
          onCloseCampus={() => {
            // The form is put away before the reason sheet opens, so the two are not asked to show
            // at once.
            done();
            // campus is undefined when the form was opened for a new one, and closing accepts only
            // a real Branch.
            if (campus) closing.open(campus);
          }}
        />
      ))}
      {closing.show((campus, done) => (
        <ReasonSheet
          onClose={done}
          title={`Close ${campus.name}`}
          description="It stops being offered on every form. Nothing is deleted. Students still enrolled there have to be moved first."
          confirmLabel="Close the campus"
          destructive
          placeholder="The lease ended and the pupils moved to the main campus"
          onConfirm={reason => close.send({ ...campus, reason })}
        />
      ))}
    </>
  );
}

/**
 * Head office wins over closed: a campus that is both shows only the "Head office" pill, though
 * its row still turns slate. An ordinary open campus gives false and so has no pill.
 */
const standing = ({ isHeadquarters, isActive }: Branch) =>
  isHeadquarters ? <Pill label="Head office" tone="accent" /> : !isActive && <Pill label="Closed" />;
