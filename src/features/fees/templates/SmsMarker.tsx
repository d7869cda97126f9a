/*
 * Lets a person mark values in a message by tapping its words. The message is cut into pieces, and
 * a mark is a range of piece places kept by the parent; this component keeps just the chosen field
 * and whether the next tap extends its mark. A tap on a piece computes new marks and hands them to
 * `onChange`, and the new props then colour the pieces and fill the chips. Chips choose a field on
 * a press and clear its mark on a long press.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { tap } from '@/device/haptics';
import { Card } from '@/ui/Card';
import { Icon } from '@/ui/Icon';
import { Press } from '@/ui/Press';
import { Text } from '@/ui/Text';
import { HUES, radius, space, usePalette } from '@/ui/tokens';
import {
  fieldAt,
  MARK_FIELDS,
  markedAt,
  markedText,
  piecesOf,
  withoutMark,
  type MarkFieldKey,
  type SmsMarks,
  type SmsPiece,
} from './marking';

/** About a sixth of the colour, behind what is marked with it. */
const TINT = '2E';
/**
 * The marker adds `TINT` to the end of these strings as two alpha digits, so each has to be a
 * colour of the form #RRGGBB.
 */
const COLOURS = Object.fromEntries(MARK_FIELDS.map(({ key, hue }) => [key, HUES[hue][0]])) as Record<
  MarkFieldKey,
  string
>;

/**
 * The places in `marks` count the pieces of this very `message`; marks made for another text would
 * point at the wrong words.
 */
type SmsMarkerProps = {
  message: string;
  marks: SmsMarks;
  onChange: (marks: SmsMarks) => void;
  disabled?: boolean;
};

/** Shows by taps on its words where a message holds which value: the first word, and then the last. */
export function SmsMarker({ message, marks, onChange, disabled = false }: SmsMarkerProps) {
  const pieces = piecesOf(message);
  // Starts at the first field without a mark: with just the amount marked, that is the transaction
  // id. It is worked out once, on mount, so a parent that swaps the message has to remount the
  // marker to start over.
  const [active, setActive] = useState<MarkFieldKey>(
    () => MARK_FIELDS.find(({ key }) => !marks[key])?.key ?? 'amount',
  );
  // True between the first and the second tap of a mark.
  const [isExtending, setExtending] = useState(false);
  // Ends a half-made mark as well. Without that, the first tap for the new field would count as
  // its second and stretch a mark it may already have.
  const choose = (key: MarkFieldKey) => {
    setActive(key);
    setExtending(false);
  };
  // A field without a mark is left alone, with no haptic and no change. Otherwise the field
  // becomes the active one, so the next tap marks it afresh.
  const unmark = (key: MarkFieldKey) => {
    if (!marks[key]) return;
    tap();
    onChange(withoutMark(marks, key));
    choose(key);
  };
  // Taps alternate between starting and extending. With the payer active, a tap on piece 11 gives
  // 11 to 11, and one on piece 13 then gives 11 to 13; a third tap starts again at its own piece.
  // The second tap reads the first from `marks`, so the parent has to pass back what it got from
  // `onChange`.
  const markPiece = (index: number) => {
    tap();
    onChange(markedAt(marks, active, index, isExtending));
    setExtending(!isExtending);
  };
  // The lookup cannot miss: `active` is set from the keys of `MARK_FIELDS` or to 'amount', which
  // is among them.
  const { label, hint } = MARK_FIELDS.find(({ key }) => key === active)!;
  const isAnyMarked = Object.keys(marks).length > 0;

  return (
    <View style={styles.marker}>
      <View accessibilityRole="radiogroup" aria-label="What to mark" style={styles.fields}>
        {MARK_FIELDS.map(field => (
          <FieldChip
            key={field.key}
            field={field}
            marked={markedText(message, pieces, marks, field.key)}
            isActive={field.key === active}
            disabled={disabled}
            onPress={() => choose(field.key)}
            onLongPress={() => unmark(field.key)}
          />
        ))}
      </View>
      <Text variant="subhead" tone="secondary" accessibilityLiveRegion="polite">
        <Text variant="subhead" style={styles.bold}>{`${label}: `}</Text>
        {isExtending
          ? 'tap the last word of it too — or pick the next field if it is one word.'
          : `tap its first word below. ${hint}.`}
        {isAnyMarked && ' Hold a field to unmark it.'}
      </Text>
      <Card>
        <Text style={styles.message}>
          {pieces.map((piece, index) => (
            <Piece
              key={piece.start}
              piece={piece}
              field={markOf(pieces, marks, index)}
              onPress={disabled ? undefined : () => markPiece(index)}
            />
          ))}
        </Text>
      </Card>
    </View>
  );
}

/** A space belongs to a mark only between two words of it, so that no mark has a coloured edge. */
function markOf(pieces: readonly SmsPiece[], marks: SmsMarks, index: number) {
  // With "Abel Kebede" marked, the space between has the payer on both sides and is coloured; a
  // space between an amount and a payer has two different neighbours and stays plain. At either
  // end of the message the outer neighbour is undefined, so the space is plain there too.
  if (!pieces[index]?.isSpace) return fieldAt(marks, index);
  const before = fieldAt(marks, index - 1);
  return before === fieldAt(marks, index + 1) ? before : undefined;
}

type PieceProps = { piece: SmsPiece; field?: MarkFieldKey; onPress?: () => void };

/**
 * Spaces get no press handler, so a mark starts and ends on something visible.
 */
const Piece = ({ piece, field, onPress }: PieceProps) => (
  <Text
    onPress={piece.isSpace ? undefined : onPress}
    suppressHighlighting
    style={
      field && {
        backgroundColor: COLOURS[field] + TINT,
        textDecorationLine: 'underline',
        textDecorationColor: COLOURS[field],
      }
    }
  >
    {piece.text}
  </Text>
);

type FieldChipProps = {
  field: (typeof MARK_FIELDS)[number];
  marked?: string;
  isActive: boolean;
  disabled: boolean;
  onPress: () => void;
  onLongPress: () => void;
};

/**
 * Two states show independently: the border and tint tell which field is active, the filled swatch
 * with its tick which fields have a mark. `!!` makes a boolean of the marked text, as React Native
 * does not accept a bare string inside a `View`.
 */
function FieldChip({ field, marked, isActive, disabled, onPress, onLongPress }: FieldChipProps) {
  const { label, required, hue } = field;
  const palette = usePalette();
  const colour = HUES[hue][0];
  return (
    <Press
      accessibilityRole="radio"
      accessibilityState={{ checked: isActive, disabled }}
      disabled={disabled}
      onPress={onPress}
      onLongPress={onLongPress}
      style={[
        styles.field,
        { borderColor: isActive ? colour : palette.separator },
        isActive && { backgroundColor: colour + TINT },
      ]}
    >
      <View style={[styles.swatch, { borderColor: colour }, !!marked && { backgroundColor: colour }]}>
        {!!marked && <Icon name="tick" size={12} color="#FFFFFF" strokeWidth={3} />}
      </View>
      <View style={styles.words}>
        <Text variant="footnote" style={styles.bold}>
          {label}
          {required && !marked && (
            <Text variant="footnote" tone="secondary">
              {' ·\u00A0needed'}
            </Text>
          )}
        </Text>
        <Text variant="footnote" tone="secondary" numberOfLines={1}>
          {marked ?? 'Not marked'}
        </Text>
      </View>
    </Press>
  );
}

/**
 * A basis of 46% puts two chips in a row, since a third would need 138%; growing fills what is
 * left, and the fifth chip takes a row of its own.
 */
const styles = StyleSheet.create({
  marker: { gap: space.md },
  fields: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  field: {
    flexGrow: 1,
    flexBasis: '46%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 48,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderWidth: 1.5,
    borderRadius: radius.md,
    borderCurve: 'continuous',
  },
  swatch: {
    width: 20,
    height: 20,
    borderRadius: 10,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { flex: 1 },
  bold: { fontWeight: '600' },
  message: { fontSize: 17, lineHeight: 32 },
});
