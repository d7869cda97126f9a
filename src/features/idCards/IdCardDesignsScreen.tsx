/*
 * Lists the school's card designs by audience, lets one be chosen for printing by a long press,
 * and creates new ones from a preset. The screen and the sheet share `designsQuery`: the screen
 * takes the designs from it, the sheet the school's colours and motto. What is being filled in
 * lives in the screen as `beginning`, and the sheet reports each edit back through `onChange`. A
 * design that has been created is opened in the designer at once.
 */
import { useQuery } from '@tanstack/react-query';
import { router, type Href } from 'expo-router';
import { useState } from 'react';
import { path } from '@/client/adapter';
import { idCards, type IdCardAudience } from '@/client/endpoints/idCards';
import { ID_CARD_PRESETS, idCardPreset } from '@/schemas';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { useSave } from '@/ui/useSave';
import { useSheet } from '@/ui/useSheet';
import { AUDIENCES } from './words';

const designsQuery = {
  queryKey: ['id-cards', 'designer'],
  // Renames `templates` to `items`, the field the screen reads, and keeps the school beside it so
  // that one request serves both the list and the sheet.
  queryFn: async () => {
    const { school, templates } = await idCards.designer();
    return { school, items: templates };
  },
};

const SECTIONS = [
  { audience: 'STUDENT', title: 'Student cards' },
  { audience: 'STAFF', title: 'Staff cards' },
] as const;

interface Beginning {
  audience: IdCardAudience;
  preset: string;
  name: string;
}

/**
 * The `path` tag builds the address from the id; the cast is needed because the router's typed
 * routes do not accept a plain string.
 */
const openDesign = (id: string) => router.push(path`/id-cards/designs/${id}` as Href);
const touches = [['id-cards']];

/** How the school's cards can look, and which look they are printed in. */
export function IdCardDesignsScreen() {
  const designs = useQuery(designsQuery);
  const adding = useSheet();
  // Held here and not in the sheet, so closing the sheet and opening it again keeps what was
  // chosen and typed.
  const [beginning, setBeginning] = useState<Beginning>({ audience: 'STUDENT', preset: 'classic', name: '' });
  const use = useChange(idCards.makeDefault, {
    touches,
    done: 'Cards will print with this design',
    failed: 'Could not change it',
  });
  return (
    <>
      <Screen title="Card designs" shows={[designs]}>
        <Reading of={designs}>
          {({ items }) => (
            <>
              <Button label="New design" icon="plus" onPress={() => adding.open()} />
              {SECTIONS.map(({ audience, title }) => {
                // Each section decides by its own count. With two student designs and no staff
                // design, the student section lists two rows while the staff section shows the
                // built-in Classic row. A long press on the design already in use does nothing.
                const own = items.filter(design => design.audience === audience);
                return (
                  <Section
                    key={audience}
                    title={title}
                    footer={
                      own.length
                        ? 'The design “In use” is the one every card prints with.'
                        : 'No design yet: cards print with the built-in Classic design in your school colours.'
                    }
                  >
                    {!own.length && (
                      <Row
                        icon="idCard"
                        hue="violet"
                        title="Classic (built-in)"
                        detail="Make it your own"
                        onPress={() => {
                          // Sets audience and preset to match the row that was pressed but keeps a
                          // name typed earlier. The "New design" button, by contrast, opens the
                          // sheet with whatever was chosen last.
                          setBeginning(now => ({ ...now, audience, preset: 'classic' }));
                          adding.open();
                        }}
                      />
                    )}
                    {own.map(({ id, name, isDefault }) => (
                      <Row
                        key={id}
                        icon="idCard"
                        hue={isDefault ? 'green' : 'slate'}
                        title={name}
                        detail={isDefault ? 'In use' : 'Press and hold to use it for printing'}
                        onPress={() => openDesign(id)}
                        onLongPress={() => !isDefault && use.run(id)}
                      />
                    ))}
                  </Section>
                );
              })}
            </>
          )}
        </Reading>
      </Screen>
      {adding.show((_, close) => (
        <NewDesignSheet beginning={beginning} onChange={setBeginning} onClose={close} />
      ))}
    </>
  );
}

type NewDesignSheetProps = {
  beginning: Beginning;
  onChange: (beginning: Beginning) => void;
  onClose: () => void;
};

/**
 * The ids are widened to `string` because `Beginning` keeps its preset as a plain string, which
 * the picker has to accept as its value.
 */
const PRESETS = ID_CARD_PRESETS.map(({ id, name, description }) => ({
  value: id as string,
  label: name,
  detail: description,
}));

/** "Classic student card", for a design that nobody has named. */
const nameFor = ({ audience, preset }: Beginning) =>
  `${PRESETS.find(({ value }) => value === preset)?.label ?? 'New'} ${audience === 'STAFF' ? 'staff' : 'student'} card`;

function NewDesignSheet({ beginning, onChange, onClose }: NewDesignSheetProps) {
  const { audience, preset, name } = beginning;
  // Uses the same query key as the screen, so it reads the same cache entry. Until that holds
  // data, `school` is undefined and the preset is built without colours or motto.
  const school = useQuery(designsQuery).data?.school;
  // A design that is there twice would stay: the phone deletes none.
  const create = useSave({
    list: designsQuery,
    // Built from the present `beginning`. A name of blanks counts as none and gets one made from
    // the choices: a preset that is not in the list, for staff, would give "New staff card".
    body: () => ({
      name: name.trim() || nameFor(beginning),
      audience,
      design: idCardPreset(preset, audience, {
        primary: school?.primaryColor,
        accent: school?.secondaryColor,
        motto: school?.tagline,
      }),
    }),
    add: idCards.createTemplate,
    // The server gives the id, so a new design is recognised by what was sent: its trimmed name
    // and its audience. The look is not compared, which means that an equal name within the same
    // audience counts as the same design.
    isIt: (design, sent) => design.name === sent.name && design.audience === sent.audience,
    touches,
    failed: 'Could not create it',
    onDone: onClose,
    // Takes the id from the created design, as the designer's address needs it.
    leave: ({ id }) => openDesign(id),
  });
  return (
    <Sheet
      onClose={onClose}
      title="New card design"
      subtitle="Pick a starting point. Everything on it can be changed afterwards."
      footer={<Button label="Create and edit" busy={create.busy} onPress={create.run} />}
    >
      <Segmented
        options={AUDIENCES}
        value={audience}
        onChange={value => onChange({ ...beginning, audience: value })}
      />
      <SelectField
        label="Starting point"
        options={PRESETS}
        value={preset}
        onChange={value => onChange({ ...beginning, preset: value })}
      />
      <Field
        label="Name (optional)"
        placeholder="Student card 2026/27"
        maxLength={120}
        value={name}
        onChangeText={text => onChange({ ...beginning, name: text })}
      />
    </Sheet>
  );
}
