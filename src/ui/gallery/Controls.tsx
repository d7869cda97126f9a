/*
 * Shows the controls a user types into, picks from or ticks, along with progress and loading
 * indicators. The state in the main component links some of them on purpose: one chosen day feeds
 * two pickers, and one percentage feeds a ring and a bar, so a change in one place is visible in
 * the other. The conversation and the tickable rows are components of their own, each holding its
 * state, so typing a message or ticking a row does not render the rest again. Controls with an
 * empty handler keep the fixed look given in their props.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Button, StepButton } from '@/ui/Button';
import { Chip, ChipPick, ChipRow } from '@/ui/Chip';
import { Fab } from '@/ui/Fab';
import { FigureBox } from '@/ui/FigureBox';
import { Flow } from '@/ui/Flow';
import { MessageStream } from '@/ui/MessageStream';
import { ProgressBar, ProgressRing } from '@/ui/Progress';
import { Row } from '@/ui/Row';
import { SearchBar } from '@/ui/SearchBar';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { SentAt } from '@/ui/SentAt';
import { Sheet } from '@/ui/Sheet';
import { Skeleton, SkeletonList } from '@/ui/Skeleton';
import { Text } from '@/ui/Text';
import { TickBar } from '@/ui/TickBar';
import { useSheet } from '@/ui/useSheet';
import { useTicks } from '@/ui/useTicks';
import { WriteBox } from '@/ui/WriteBox';

/**
 * Shared by Segmented and ChipPick, which therefore agree on what a value such as 'tue' means. The
 * second Segmented takes only the first two entries and the value "none", which matches neither,
 * to show the control without a choice.
 */
const DAYS = [
  { value: 'mon', label: 'Mon' },
  { value: 'tue', label: 'Tue' },
  { value: 'wed', label: 'Wed' },
  { value: 'thu', label: 'Thu' },
  { value: 'fri', label: 'Fri' },
];

export function Controls() {
  const [search, setSearch] = useState('');
  // Held once for both the segments and the chips: picking Thu in either sets 'thu', and the other
  // follows. The initial value has to be one of the values in DAYS for a choice to be shown.
  const [day, setDay] = useState('tue');
  // Kept as the typed text, not as a number, so a half-typed entry survives. It is converted only
  // for the check against 20: "17" and "20" pass, "21" is marked wrong, and text that is no number
  // becomes NaN, which compares false and is not marked.
  const [mark, setMark] = useState('17');
  const [newMark, setNewMark] = useState('');
  // A percentage for the first ring and the first bar. "Change" goes from 80 to 20 and from
  // anything else to 80, so 81 also returns to 80. "More" adds one through an updater function, so
  // quick repeats each count from the latest value, and Math.min stops it at 100. The other rings
  // have fixed values, among them 150 and -5, which lie outside 0 to 100.
  const [share, setShare] = useState(80);
  return (
    <>
      <Section title="Search" plain>
        <SearchBar value={search} onChangeText={setSearch} placeholder="Name or number" />
        <SearchBar value="Tesfaye" onChangeText={() => {}} placeholder="Name or number" />
      </Section>
      <Conversation />
      <Section title="Segments" plain>
        <Segmented options={DAYS} value={day} onChange={setDay} />
        <Segmented options={DAYS.slice(0, 2)} value="none" onChange={() => {}} />
      </Section>
      <Section title="Chips" plain>
        <ChipRow>
          <Chip label="All" selected onPress={() => {}} />
          <Chip label="9A" accent selected onPress={() => {}} />
          <Chip label="Unpaid" icon="money" onPress={() => {}} />
          <Chip label="Paid" onPress={() => {}} />
          <Chip label="Written off" onPress={() => {}} />
          <Chip label="Cancelled" onPress={() => {}} />
        </ChipRow>
        <ChipPick options={DAYS} value={day} onChange={setDay} />
        <Flow>
          <Chip label="Mathematics" selected onPress={() => {}} />
          <Chip label="Afaan Oromo" onPress={() => {}} />
          <Chip label="Social studies" selected onPress={() => {}} />
          <Chip label="National exam preparation" onPress={() => {}} />
        </Flow>
      </Section>
      <Section title="At the end of a row">
        <Row
          title="Quiz 1"
          detail="Out of 20"
          accessory={
            <FigureBox label="Mark" value={mark} isWrong={Number(mark) > 20} onChangeText={setMark} />
          }
        />
        <Row
          title="Test 1"
          detail="now 23 / 30"
          accessory={
            <FigureBox
              wide
              label="New mark"
              placeholder="Should be"
              value={newMark}
              onChangeText={setNewMark}
            />
          }
        />
        <Row
          title="Homework"
          accessory={<Button compact variant="plain" label="Lock" onPress={() => {}} />}
        />
      </Section>
      <TickedRows />
      <Section title="Progress" plain>
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 16 }}>
          <ProgressRing value={share} hue="green" />
          <ProgressRing value={150} size={80} />
          <ProgressRing value={-5} hue="rose" />
          <ProgressRing value={12.5} hue="amber" />
          <ProgressRing value={70} hue="violet" label="7/10" />
        </View>
        <ProgressBar value={share} hue="green" />
        <ProgressBar value={100} />
        <Button label="Change" variant="tinted" onPress={() => setShare(share === 80 ? 20 : 80)} />
        <StepButton label="More" onPress={() => setShare(now => Math.min(100, now + 1))} />
      </Section>
      <Section title="Loading" plain>
        <Skeleton width="50%" />
        <SkeletonList />
      </Section>
      <View style={{ height: 90 }}>
        <Fab label="New notice" onPress={() => {}} />
      </View>
    </>
  );
}

/**
 * Thirty messages, oldest first: index 0 was sent 30 hours ago and index 29 one hour ago, counted
 * from when the module was loaded. Every third one, starting with index 0, gets the longer text,
 * so bubbles of different height alternate.
 */
const QUESTIONS = Array.from({ length: 30 }, (_, index) => ({
  id: String(index),
  text: index % 3 ? 'Is there a lesson on Friday?' : 'Please bring the blue book, and a ruler for the maps.',
  sentAt: new Date(Date.now() - (30 - index) * 3_600_000).toISOString(),
}));

function Conversation() {
  // The messages and the draft live here, outside the sheet, so closing and reopening it keeps
  // both.
  const conversation = useSheet();
  const [messages, setMessages] = useState(QUESTIONS);
  const [text, setText] = useState('');
  const send = () => {
    // The ids so far run from '0' to '29', so the length gives the next free one, '30' for the
    // first message sent. That holds as long as messages are only appended. A new array is built
    // because React ignores a state update with the same reference.
    setMessages([...messages, { id: String(messages.length), text, sentAt: new Date().toISOString() }]);
    setText('');
  };
  return (
    <Section title="Writing" plain>
      <Button label="A conversation" variant="tinted" onPress={conversation.open} />
      {conversation.show((_, close) => (
        <Sheet title="Mathematics 9A" scroll={false} onClose={close}>
          <View style={{ height: 420 }}>
            <MessageStream messages={messages} heading={<Text variant="headline">Since September</Text>}>
              {message => (
                <Text>
                  {message.text}{' '}
                  <Text variant="caption" tone="secondary">
                    <SentAt moment={message.sentAt} />
                  </Text>
                </Text>
              )}
            </MessageStream>
            <WriteBox
              value={text}
              onChange={setText}
              onSend={send}
              placeholder="Ask the class something"
              sendLabel="Send"
            />
          </View>
        </Sheet>
      ))}
    </Section>
  );
}

/**
 * The names serve as React keys and as the ids handed to useTicks, so they must be unique.
 */
const CLASSES = ['9A', '9B', '10A'];

/**
 * ticks.row supplies the props that make a row tickable, and its second argument is the press
 * handler, empty here. The bar is drawn only while something is ticked; the test is written as a
 * comparison because a bare length of 0 would itself be rendered, and React Native does not accept
 * a number outside a Text. Both buttons call ticks.clear.
 */
function TickedRows() {
  const ticks = useTicks();
  return (
    <Section title="Several at once" footer="Hold a row to tick it.">
      {CLASSES.map(name => (
        <Row key={name} title={name} {...ticks.row(name, () => {})} />
      ))}
      {ticks.ids.length > 0 && (
        <TickBar label={`${ticks.ids.length} ticked`}>
          <Button variant="outline" label="Clear" onPress={ticks.clear} />
          <Button label="Print" onPress={ticks.clear} />
        </TickBar>
      )}
    </Section>
  );
}
