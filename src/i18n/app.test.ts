/*
 * Tests the provider and both translators through a small screen that records what it is given,
 * over a fake phone whose language and store each test sets. The phone has to be set before start,
 * because the provider reads the stored pick once, when it is mounted. English comes from the real
 * text files, while the Amharic app and web files are cut down to one text each, so that other
 * keys show the fallback.
 */
import { createElement, type ReactNode } from 'react';
import { act, create } from 'react-test-renderer';
import { beforeEach, expect, test, vi } from 'vitest';
import { I18nProvider, useI18n, type I18nContextValue } from './app';
import { useWebT, type WebTranslate } from './web';

/**
 * Hoisted because vitest moves vi.mock calls above the imports, and their factories refer to this
 * object. They read it at the time of each call, so a test can change it by plain assignment.
 */
const phone = vi.hoisted(() => ({
  language: 'en' as string | null,
  kept: new Map<string, string>(),
  read: async (key: string) => phone.kept.get(key) ?? null,
}));
vi.mock('@/device/languages', () => ({ deviceLanguage: () => phone.language }));
vi.mock('@/device/store', () => ({
  secureStorage: {
    // Looks up phone.read on each call, so that a test can swap in one that rejects.
    get: (key: string) => phone.read(key),
    set: async (key: string, value: string) => void phone.kept.set(key, value),
  },
}));

// Has no common.close, which therefore has to come from English.
vi.mock('./texts/app/am.json', () => ({ default: { common: { retry: 'እንደገና ይሞክሩ' } } }));
vi.mock('./texts/web/am.json', () => ({ default: { nav: { homework: 'የቤት ሥራዬ' } } }));

/** Lets the app do something and take in what follows from it, such as loading a language. */
async function after(work: () => void) {
  await act(async () => work());
  // Languages other than English arrive by dynamic import, which may outlast the first act.
  // Waiting inside a second one lets the change of language that follows be drawn before the test
  // goes on.
  await act(() => vi.dynamicImportSettled());
}

beforeEach(() => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  phone.language = 'en';
  phone.kept.clear();
  // Undoes the rejecting read of the test for an unreadable store, which would otherwise carry
  // over into the tests after it.
  phone.read = async key => phone.kept.get(key) ?? null;
});

/** The translators as a screen sees them, and every language that it was ever drawn in. */
async function start() {
  // The cast covers i18n and web, which stay unset until the provider first draws its children.
  const screen = { seen: [] as string[] } as { i18n: I18nContextValue; web: WebTranslate; seen: string[] };
  function Screen(): ReactNode {
    screen.i18n = useI18n();
    screen.web = useWebT();
    // Adds an entry at every draw, repeats included, so a list of one entry also proves that there
    // was only one draw.
    screen.seen.push(screen.i18n.locale);
    return null;
  }
  await after(() => void create(createElement(I18nProvider, null, createElement(Screen))));
  return screen;
}

// Each row puts the rules above the expected one out of force. In the third, 'fr' and 'so' are not
// languages of the app, so both the pick and the account count as absent and the device's 'am' is
// used.
test.each([
  ['the pick', { stored: 'om', language: 'am', account: 'ti' }, 'om'],
  ['the account', { stored: null, language: 'am', account: 'ti' }, 'ti'],
  ['the device', { stored: 'fr', language: 'am', account: 'so' }, 'am'],
  ['English', { stored: '', language: 'fr', account: null }, 'en'],
])('%s decides the language', async (_, { stored, language, account }, expected) => {
  phone.language = language;
  if (stored !== null) phone.kept.set('vorl.locale', stored);
  const screen = await start();
  await after(() => screen.i18n.setAccountLocale(account));
  expect(screen.i18n.locale).toBe(expected);
});

// The account's language is set to null after the pick, as a stand-alone change, and must not move
// the language away from 'am'.
test('a pick shows in both translators, is kept, and outlives signing out', async () => {
  const screen = await start();
  await after(() => screen.i18n.pick('am'));
  await after(() => screen.i18n.setAccountLocale(null));
  expect(phone.kept.get('vorl.locale')).toBe('am');
  expect([screen.i18n.t('common.retry'), screen.web('nav.homework')]).toEqual(['እንደገና ይሞክሩ', 'የቤት ሥራዬ']);
  expect([screen.i18n.t('common.close'), screen.web('nav.fees')]).toEqual(['Close', 'My fees']);
});

test('the first screen is drawn in the stored language, never in another one before', async () => {
  phone.kept.set('vorl.locale', 'ti');
  expect((await start()).seen).toEqual(['ti']);
});

// The rejection is swallowed and the pick still counts as read. Otherwise the provider would go on
// drawing nothing.
test('a store that cannot be read leaves the other rules in force', async () => {
  phone.language = 'om';
  phone.read = () => Promise.reject(new Error('locked'));
  expect((await start()).i18n.locale).toBe('om');
});

// A null that is given is written out as "null", while a missing total keeps its placeholder. The
// name '$& {name}' shows that a value is neither read as a replacement pattern nor filled a second
// time.
test('fills placeholders once, and leaves alone what it is not given', async () => {
  const { t } = (await start()).i18n;
  expect(t('marks.marked')).toBe('{count} of {total} marked');
  expect(t('marks.marked', { count: 0, total: 12 })).toBe('0 of 12 marked');
  expect(t('marks.marked', { count: null })).toBe('null of {total} marked');
  expect(t('messages.about', { name: '$& {name}' })).toBe('About $& {name}');
});

// 'common' is a group, 'common.retry.0' goes on past a text, and toString is inherited and not a
// key of the catalogue. The lists are typed as string[] because the compiler would refuse such
// keys as literals.
test('a key without a text comes back as it is', async () => {
  const { i18n, web } = await start();
  const keys: string[] = ['common', 'common.retry.0', 'common.toString', 'nothing.here', ''];
  expect(keys.map(key => i18n.t(key))).toEqual(keys);
  const webKeys: string[] = [
    'marketing.faq.general',
    'marketing.faq.general.length',
    'marketing.apps.help.3.q',
  ];
  expect(webKeys.map(key => web(key))).toEqual(webKeys);
  expect(web('marketing.faq.general.0.q')).toBe('What is it?');
  expect(['portal.enums.TEXT', 'portal.enums', 'portal.enums.NEW'].map(web.has)).toEqual([
    true,
    false,
    false,
  ]);
  expect(web('idCard.application.WITHDRAWNBody')).toBe('');
});
