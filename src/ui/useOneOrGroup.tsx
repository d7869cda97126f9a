import { useState } from 'react';
import { View } from 'react-native';
import { RosterPick } from '@/ui/RosterPick';
import { Segmented } from '@/ui/Segmented';
import { StudentPick, type PickedStudent } from '@/ui/StudentPick';

const WHO = [
  { value: 'ONE', label: 'One child' },
  { value: 'GROUP', label: 'A group' },
] as const;

/**
 * Whom a form is about: one child, or several of a class. What was picked for either stays while the other is shown.
 * `choice` stands at the top of the form and `roster`, which may be long, at its end.
 */
export function useOneOrGroup() {
  const [who, setWho] = useState<(typeof WHO)[number]['value']>('ONE');
  const [child, setChild] = useState<PickedStudent | null>(null);
  const [group, setGroup] = useState<string[]>([]);
  const [hasRoster, setHasRoster] = useState(false);
  const isGroup = who === 'GROUP';
  return {
    isGroup,
    /** Of the one child, for lists that name pupils by it. */
    studentNumber: isGroup ? undefined : child?.studentNumber,
    studentIds: isGroup ? group : child ? [child.id] : [],
    choice: (
      <>
        <Segmented
          options={WHO}
          value={who}
          onChange={next => {
            setWho(next);
            if (next === 'GROUP') setHasRoster(true);
          }}
        />
        {!isGroup && <StudentPick required value={child} onChange={setChild} />}
      </>
    ),
    roster: hasRoster && (
      <View style={{ display: isGroup ? 'flex' : 'none' }}>
        <RosterPick value={group} onChange={setGroup} />
      </View>
    ),
  };
}
