/*
 * Describes which parts of the website can be worded and translates between what is stored and
 * what the form shows and sends. BLOCKS drives the list of blocks, the form of each block and the
 * body that is saved, so a field is added in one place. Stored values are untyped; sharedText,
 * textsOf and showsCounts read them and give a usable default for a missing or unexpected value.
 * The sheet reads through these three, and bodyOf uses the same ones, so what is sent agrees with
 * what was on the screen.
 */
import { siteAdmin, type ContentBlock, type LocalizedText } from '@/client/endpoints/siteAdmin';
import type { FieldProps } from '@/ui/Field';
import type { IconName } from '@/ui/Icon';

/**
 * The picked props are handed to the input as they are, which is why they keep the names and types
 * of FieldProps.
 */
interface WordingField extends Pick<
  FieldProps,
  'hint' | 'maxLength' | 'multiline' | 'placeholder' | 'keyboardType' | 'autoCapitalize'
> {
  /**
   * The key of the value in the stored block, in the edits, in the reported problems and in the
   * body that is sent. Under another name, wording already stored would no longer be found.
   */
  name: string;
  label: string;
  /** It is the same in every language. */
  isShared?: true;
}

interface Block {
  title: string;
  detail: string;
  icon: IconName;
  fields: WordingField[];
}

/**
 * Links are shared by all languages, and the keyboard must not capitalise their first letter.
 * Without a placeholder, as for mapUrl, the box shows none.
 */
const link = (name: string, label: string, placeholder?: string): WordingField => ({
  name,
  label,
  placeholder,
  isShared: true,
  keyboardType: 'url',
  autoCapitalize: 'none',
});

/** What can be worded of the website, in the order in which it is offered. */
export const BLOCKS: Record<ContentBlock, Block> = {
  brand: {
    title: 'Name and tagline',
    detail: 'Header and footer of every page',
    icon: 'star',
    fields: [
      {
        name: 'name',
        label: 'Name (every language)',
        placeholder: 'Vorl Rured',
        maxLength: 60,
        isShared: true,
      },
      { name: 'tagline', label: 'Tagline', maxLength: 160 },
    ],
  },
  home: {
    title: 'Home page',
    detail: 'Headline, the line under it, live counts',
    icon: 'home',
    fields: [
      {
        name: 'heroTitle',
        label: 'Headline',
        hint: 'Text after the first comma is set in ochre italics.',
        maxLength: 120,
      },
      { name: 'heroBody', label: 'Under the headline', multiline: true, maxLength: 400 },
    ],
  },
  about: {
    title: 'About page',
    detail: 'Story, mission and vision',
    icon: 'book',
    fields: [
      {
        name: 'story',
        label: 'Story',
        hint: 'Blank lines separate paragraphs.',
        multiline: true,
        maxLength: 4000,
      },
      { name: 'mission', label: 'Mission', multiline: true, maxLength: 600 },
      { name: 'vision', label: 'Vision', multiline: true, maxLength: 600 },
    ],
  },
  contact: {
    title: 'Contact details',
    detail: 'Email, phones, address, social links',
    icon: 'phone',
    fields: [
      {
        name: 'email',
        label: 'Email',
        isShared: true,
        keyboardType: 'email-address',
        autoCapitalize: 'none',
      },
      { name: 'phone', label: 'Phone', isShared: true, keyboardType: 'phone-pad' },
      { name: 'whatsapp', label: 'WhatsApp', isShared: true, keyboardType: 'phone-pad' },
      { name: 'address', label: 'Office address', maxLength: 300 },
      { name: 'hours', label: 'Opening hours', maxLength: 200 },
      link('mapUrl', 'Map link'),
      link('telegram', 'Telegram', 'https://'),
      link('facebook', 'Facebook', 'https://'),
      link('linkedin', 'Linkedin', 'https://'),
      link('x', 'X', 'https://'),
      link('youtube', 'Youtube', 'https://'),
      link('tiktok', 'Tiktok', 'https://'),
    ],
  },
};

export const contentQuery = { queryKey: ['site-admin', 'content'], queryFn: siteAdmin.content };

/**
 * Unknown, because a block mixes kinds: a string for a shared field, an object of texts for a
 * localized one and a boolean for showStats.
 */
export type Stored = Record<string, unknown>;

/**
 * Anything but a string reads as empty, so a set of texts stored under a shared name shows an
 * empty box. In bodyOf the result is also trimmed: " Main Road " is sent as "Main Road", and a box
 * of spaces gives undefined.
 */
export const sharedText = (value: unknown) => (typeof value === 'string' ? value : '');
/**
 * The first test is for null, which typeof also calls an object. A missing value or a plain string
 * gives an empty set of texts, so callers can look up a language without checking first.
 */
export const textsOf = (value: unknown): LocalizedText => (value && typeof value === 'object' ? value : {});

/** The counts are on the home page until somebody takes them off. */
export const showsCounts = ({ showStats }: Stored) => showStats !== false;

/** What the website is sent of a block: all of it, and nothing else that may be stored there. */
export const bodyOf = (block: ContentBlock, wording: Stored) => ({
  ...Object.fromEntries(
    BLOCKS[block].fields.map(({ name, isShared }) => [
      name,
      isShared ? sharedText(wording[name]).trim() || undefined : textsOf(wording[name]),
    ]),
  ),
  ...(block === 'home' && { showStats: showsCounts(wording) }),
});
