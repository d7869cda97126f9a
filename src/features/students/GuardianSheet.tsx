/*
 * Shows one guardian in a sheet, with a call button, their children and, for staff who hold
 * guardian:manage, the login controls. The guardian comes in as a prop, while useOpenState
 * supplies a separate reading that decides whether the login controls are open. A successful issue
 * closes the sheet and passes the login up through onIssued. Revoking is left wholly to the parent
 * through onRevoke.
 */
import { router } from 'expo-router';
import { path } from '@/client/adapter';
import { guardians } from '@/client/endpoints/guardians';
import { telephone } from '@/device/safeLink';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { Fields } from '@/ui/Fields';
import { PersonRow } from '@/ui/PersonRow';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useOpenLink } from '@/ui/useOpenLink';
import { useOpenState } from '@/ui/useSheet';
import { dotted, humanise } from '@/ui/words';

/** An adult who stands for pupils. */
export interface GuardianRecord {
  id: string;
  fullName: string;
  /**
   * Also what GuardiansScreen searches by when it reads this guardian again.
   */
  phone: string;
  /**
   * Null, missing and empty all show as "No email on record".
   */
  email?: string | null;
  /**
   * Chooses the wording of the issue button and its note, and whether the revoke button is there
   * at all.
   */
  hasLogin: boolean;
  /**
   * When empty, the button that issues a login is disabled, but an existing login can still be
   * revoked.
   */
  children: {
    id: string;
    name: string;
    studentNumber: string;
    relationship: string;
    /** The school rings this guardian first. */
    isPrimary: boolean;
  }[];
}

/**
 * Goes from the issue call straight to the parent, which shows it in a sheet of its own; nothing
 * in this component stores it.
 */
export interface IssuedLogin {
  name: string;
  /** Only now: the school keeps no readable copy. */
  password: string;
}

type GuardianSheetProps = {
  guardian: GuardianRecord;
  onClose: () => void;
  onIssued: (login: IssuedLogin) => void;
  onRevoke: () => void;
};

/** One guardian: their number, their children, and their way into the family's side of the app. */
export function GuardianSheet({ guardian, onClose, onIssued, onRevoke }: GuardianSheetProps) {
  const { id, fullName, phone, email, hasLogin, children } = guardian;
  // Without this permission neither the reading's notice nor the login controls are drawn; calling
  // and the list of children remain.
  const mayManage = useCan()('guardian:manage');
  const openLink = useOpenLink();
  // The login controls stay closed until reading has data, and also when there is no reading at
  // all. Calling and opening a child don't depend on it.
  const { reading } = useOpenState();
  // Issuing and reissuing are the same call with the same empty body; only the labels differ by
  // hasLogin.
  const issue = useChange((guardianId: string) => guardians.issueLogin<IssuedLogin>(guardianId, {}), {
    touches: [['guardians']],
    writes: (now: GuardianRecord) => now.hasLogin,
    failed: 'Could not issue the login',
    onDone: issued => {
      // Closes this sheet first, so that the password sheet the parent opens next doesn't compete
      // with it.
      onClose();
      onIssued(issued);
    },
  });
  return (
    <Sheet
      onClose={onClose}
      stays={issue.busy}
      // The telephone waits for nothing: it is needed most when the school can’t be reached.
      waits={false}
      title={fullName}
      subtitle={email || 'No email on record'}
    >
      <Button
        variant="tinted"
        icon="phone"
        label={`Call ${phone}`}
        onPress={() => openLink(telephone(phone), `Call ${fullName}`)}
      />
      <Section title="Children">
        {children.length ? (
          children.map(child => (
            <PersonRow
              key={child.id}
              name={child.name}
              detail={dotted(
                child.studentNumber,
                humanise(child.relationship),
                child.isPrimary && 'first contact',
              )}
              onPress={() => {
                // The sheet belongs to the screen underneath, so it is closed before the pupil's
                // page is pushed over that screen.
                onClose();
                router.push(path('/students', child.id));
              }}
            />
          ))
        ) : (
          <Row
            sentences
            title="Not linked to any child"
            detail="A login would have nothing behind it. Link them to a student first."
          />
        )}
      </Section>
      {mayManage && reading && <Reading of={reading} inForm loading={null} />}
      {mayManage && (
        <Fields closed={!reading?.data} style={{ gap: space.md }}>
          <Button
            icon="key"
            label={hasLogin ? 'Issue a new password' : 'Give them a login'}
            disabled={!children.length}
            busy={issue.busy}
            onPress={() => issue.run(id)}
          />
          <Text variant="footnote" tone="secondary">
            {hasLogin
              ? 'Their account keeps everything sent to it. The old password stops working immediately.'
              : 'They will see the children they stand for, and nothing else.'}
          </Text>
          {hasLogin && <Button variant="outline" label="Revoke the login" onPress={onRevoke} />}
        </Fields>
      )}
    </Sheet>
  );
}
