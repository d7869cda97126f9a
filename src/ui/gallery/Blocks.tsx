/*
 * Draws specimens of the larger shared components, from the hero and the list rows to buttons,
 * tiles, banners, cards and the loading, empty and failed states. The content is fixed sample
 * text, with long names, Amharic titles and large amounts next to short ones, so that wrapping and
 * truncation can be compared. Many presses end in one shared function that does nothing; the only
 * state held here is the busy flag that the first save button raises. The failed state needs no
 * real request, because its error is built on the spot.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { ApiError } from '@/client/http';
import { Avatar } from '@/ui/Avatar';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { CopyButton } from '@/ui/CopyButton';
import { Failed } from '@/ui/Failed';
import { Fact, FactGrid } from '@/ui/Fact';
import { Gradient } from '@/ui/Gradient';
import { HeaderAction } from '@/ui/HeaderAction';
import { Hero, HeroStat } from '@/ui/Hero';
import { IconButton } from '@/ui/IconButton';
import { MoneyRow } from '@/ui/MoneyRow';
import { Pill } from '@/ui/Pill';
import { QrCode } from '@/ui/QrCode';
import { Row } from '@/ui/Row';
import { RowButton } from '@/ui/RowButton';
import { Section } from '@/ui/Section';
import { ShareButton } from '@/ui/ShareButton';
import { Stat, StatRow } from '@/ui/Stat';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { Tile, TileGrid } from '@/ui/Tile';

/**
 * One handler without effect serves the specimens that only have to be pressable. Passing it still
 * matters: a component can tell a defined onPress from a missing one, and rows without it, such as
 * "Only a fact", show the other case. As a module constant it also keeps the same identity from
 * render to render.
 */
const open = () => {};
/**
 * Unlike the constant of the same name in Basics, this one centres its children across the line,
 * which matters where avatars of the default size, one of size 56 and a QR code of size 96 stand
 * next to each other.
 */
const wrap = { flexDirection: 'row', flexWrap: 'wrap', gap: 10, alignItems: 'center' } as const;

/**
 * The rows under "Today" vary one slot at a time: an icon or an avatar in front, a value or an
 * accessory at the end, a single button or a pair below. The three class rows pass selected as
 * true or as an explicit false, which Row can tell from the prop being left out, as it is in the
 * rows above them. Among the facts, the zero for days absent is a falsy number, so a truthiness
 * test inside Fact would mistake it for a missing value.
 */
export function Blocks() {
  // Starts false and is set to true by the first "Save marks" button. No code here sets it back,
  // so after one press that button stays busy until the component is mounted anew. The "Saving"
  // button further down does not depend on it: its bare busy prop means true from the start.
  const [busy, setBusy] = useState(false);
  // The avatar names double as React keys, so a name added to that list must differ from the
  // others. Figures come in two forms: numbers such as 1284 for the pupils, 128 on the bell and
  // 150 on the messages tile leave the formatting to the component, while strings such as "ETB
  // 1,284,500" arrive already formatted. The error given to Failed has status 0, which no HTTP
  // response carries, so it represents a request that got no answer.
  return (
    <>
      <Hero
        eyebrow="Tuesday, 14 Tahsas"
        title="Good morning, Selamawit"
        subtitle="Addis Fana Primary School"
        right={<IconButton icon="bell" label="Notifications" badge={128} onPress={open} />}
        back={{ label: 'Back', onPress: open }}
      >
        <StatRow>
          <HeroStat label="Pupils" value={1284} onPress={open} />
          <HeroStat label="Present" value="96%" onPress={open} />
          <HeroStat label="Fees due" value="ETB 1,284,500" onPress={open} />
        </StatRow>
      </Hero>

      <Section
        title="Today"
        action={{ label: 'See all', onPress: open }}
        footer="Lessons of the morning shift."
      >
        <Row
          icon="book"
          hue="indigo"
          title="Mathematics"
          detail="Grade 7 B · Room 12"
          value="08:00"
          onPress={open}
        />
        <Row icon="flask" hue="green" title="Chemistry" value="08:45" onPress={open} />
        <Row
          leading={<Avatar name="Bethlehem Tesfaye" size={40} />}
          title="Bethlehem Tesfaye"
          detail="Absent since Monday, and nobody has called home yet. Her class teacher asked for help with it this morning."
          accessory={<Pill label="Urgent" tone="critical" />}
          onPress={open}
        />
        <Row
          icon="graduation"
          title="የ7ኛ ክፍል የመጨረሻ ፈተና ውጤት ለወላጆች ይፋ ተደርጓል"
          value="ETB 12,450.00 to be paid by Friday"
          onPress={open}
        />
        <Row
          sentences
          icon="chat"
          title="Hana Girma"
          detail="She was at the clinic on Monday and on Tuesday. Her mother has brought the note, the class teacher has seen it, and the two marks of those days can be corrected as soon as somebody in the office has read this."
        />
        <Row icon="trash" iconTint="#8A8A8A" title="Remove from class" destructive onPress={open} />
        <Row title="Only a fact" value="42" />
        <MoneyRow icon="card" title="Sara Bekele Tolosa" detail="Grade 7 A" value="ETB 1,250.00" />
        <Row title="With a step below it" below={<RowButton label="Close" onPress={open} />} />
        <Row
          title="With something to do below it"
          below={
            <ButtonPair>
              <Button variant="tinted" label="Confirm" onPress={open} />
              <ShareButton variant="plain" label="Share" text="9A at 08:45" />
            </ButtonPair>
          }
        />
      </Section>

      <Section title="One of several">
        <Row title="Grade 7 A" selected={false} onPress={open} />
        <Row title="Grade 7 B" selected onPress={open} />
        <Row title="Grade 7 C" selected={false} onPress={open} />
      </Section>

      <Section title="Buttons" plain>
        <Button label="Save marks" icon="tick" busy={busy} onPress={() => setBusy(true)} />
        <Button label="Save marks" disabled onPress={open} />
        <Button label="Add a pupil" variant="tinted" icon="plus" onPress={open} />
        <Button label="Suspend the account" variant="destructive" onPress={open} />
        <Button label="Open the receipt" variant="outline" icon="external" onPress={open} />
        <Button label="Not now" variant="plain" onPress={open} />
        <Button label="Saving" variant="tinted" busy onPress={open} />
        <CopyButton repeats variant="tinted" label="Copy the address" text="https://school.example" />
        <HeaderAction label="Mark all" onPress={open} />
      </Section>

      <Section title="Pills and people" plain>
        <View style={wrap}>
          <Pill label="Draft" />
          <Pill label="Paid" tone="positive" icon="check" />
          <Pill label="Late" tone="caution" icon="clock" />
          <Pill label="Overdue" tone="critical" />
          <Pill label="New" tone="accent" />
        </View>
        <View style={wrap}>
          {['Abebe Bikila', 'ሰላማዊት ተስፋዬ', 'Chaltu', 'Dawit Haile Mariam', 'Chess Club', ''].map(name => (
            <Avatar key={name} name={name} />
          ))}
          <Avatar name="Ring" ring size={56} />
          <QrCode text="https://school.example/app" size={96} label="The address of the school" />
        </View>
      </Section>

      <Section title="Figures" plain>
        <StatRow>
          <Stat icon="people" label="Pupils present today" value="1,204" onPress={open} />
          <Stat
            icon="money"
            label="Owed to the school"
            value="ETB 1,284,500.00"
            detail="12 overdue"
            tone="critical"
          />
        </StatRow>
      </Section>

      <Section title="Tiles" plain>
        <TileGrid>
          <Tile icon="attendance" hue="green" label="Attendance" detail="Take the register" onPress={open} />
          <Tile icon="mail" hue="sky" label="Messages" count={150} onPress={open} />
          <Tile
            icon="medal"
            hue="amber"
            label="Marks and report cards"
            detail="Enter and publish the marks of the term"
            onPress={open}
          />
          <Tile icon="bus" label="Transport" onPress={open} />
          <Tile icon="books" hue="violet" label="Library" onPress={open} />
        </TileGrid>
      </Section>

      <Section title="Banners" plain>
        <Banner
          title="School is closed on Thursday"
          detail="The feast of Gena."
          action={{ label: 'Read more', onPress: open }}
        />
        <Banner tone="positive" title="All marks are in" />
        <Banner tone="caution" title="Shown once" detail="It cannot be looked up afterwards." />
        <Banner tone="critical" detail="Can’t reach the school. Check your connection and try again." />
      </Section>

      <Section title="Cards and facts" plain>
        <Card>
          <Text variant="headline">Selamawit Tesfaye</Text>
          <FactGrid>
            <Fact label="Class" value="Grade 7 B" />
            <Fact label="Days absent" value={0} />
            <Fact label="Guardian" value="Tesfaye Alemu, her father, who works in Adama" />
            <Fact label="Fees" value={<Pill label="Paid" tone="positive" />} />
            <Fact label="Address" value="Bole, Addis Ababa" />
            <Fact wide label="School email" value="selamawit.tesfaye@mail.selam.example" />
          </FactGrid>
        </Card>
        <Card onPress={open} accessibilityLabel="A card to tap">
          <Text>A card to tap</Text>
        </Card>
        <Gradient hue="teal" style={{ padding: 16, borderRadius: 16 }}>
          <Text tone="onAccent">On a gradient</Text>
        </Gradient>
      </Section>

      <Section title="States">
        <StateView loading title="Loading" />
        <StateView icon="tray" title="Nothing to decide" detail="Requests from your staff appear here." />
        <Failed error={new ApiError(0, 'OFFLINE', '')} retry={open} />
      </Section>
    </>
  );
}
