import { resolveGrant } from '@/domain/grants';
import { grantSatisfies, type PermissionGrant, type PermissionKey } from '@/domain/permissions';
import type { Role } from '@/domain/roles';
import type { WebKey } from '@/i18n/catalogues';
import { PLATFORM_NAV, SCHOOL_NAV } from '@/shell/menuTables';
import type { IconName } from '@/ui/Icon';
import type { HueName } from '@/ui/tokens';

/** The key of a text that the menu shares with the school website. */
export type NavKey = `nav.${WebKey<'nav'>}`;

/** How a page is marked wherever it is offered. */
export interface FeatureEntry {
  icon: IconName;
  hue: HueName;
  /** One line on what the page is for. */
  detail?: string;
}

/** One place in the menu, and the conditions under which an account is offered it. */
export interface NavItem extends FeatureEntry {
  /** In English, also where there is a key for the other languages. */
  label: string;
  labelKey?: NavKey;
  href: string;
  permission?: PermissionKey;
  minimum?: PermissionGrant;
  /** The account has at least one of these. */
  roles?: readonly Role[];
  /** The account has none of these. */
  hiddenFrom?: readonly Role[];
  requires?: keyof MenuSwitches;
  /** A parent's child, whose page this is. */
  person?: { name: string; photoUrl: string | null };
}

export interface NavSection {
  title: string | null;
  titleKey?: NavKey;
  items: readonly NavItem[];
}

/** What the school has switched on for the account. */
interface MenuSwitches {
  aiSummaries?: boolean;
  aiMarksScan?: boolean;
  aiSettings?: boolean;
  onlineExams?: boolean;
  streamChoiceOpen?: boolean;
}

export interface MenuFlags extends MenuSwitches {
  /** A parent's own children. */
  children?: readonly { id: string; firstName: string; fullName: string; photoUrl: string | null }[];
}

/**
 * The places an account is offered, by what its roles grant. Grants of the account alone change what a page
 * allows, not the menu; and the menu guards nothing: every page asks for the rights it needs by itself.
 */
export function navigationFor(
  roles: readonly string[],
  isPlatformUser: boolean,
  flags: MenuFlags = {},
): NavSection[] {
  const holds = (role: Role) => roles.includes(role);
  const isOffered = ({ hiddenFrom, roles: asked, permission, minimum, requires }: NavItem) =>
    !hiddenFrom?.some(holds) &&
    (!asked || asked.some(holds)) &&
    (!permission || grantSatisfies(resolveGrant(roles, {}, permission), minimum)) &&
    (!requires || flags[requires] === true);
  const children = (flags.children ?? []).map(({ id, firstName, fullName, photoUrl }): NavItem => ({
    label: firstName,
    href: `/portal/${id}`,
    ...featureOf(`/portal/${id}`),
    person: { name: fullName, photoUrl },
  }));

  return (isPlatformUser ? PLATFORM_NAV : SCHOOL_NAV)
    .map(section => ({
      ...section,
      items: section.items
        .filter(isOffered)
        .flatMap(item => [{ ...item }, ...(item.href === '/portal' ? children : [])]),
    }))
    .filter(({ items }) => items.length > 0);
}

/** Pages that are offered, but not by the menu. */
const BESIDE_THE_MENU: [path: string, FeatureEntry][] = [
  ['/id-cards/designs', { icon: 'idCard', hue: 'violet', detail: 'How the school’s cards look' }],
];

const FEATURES = new Map([
  ...[...SCHOOL_NAV, ...PLATFORM_NAV].flatMap(({ items }) =>
    items.map(({ href, icon, hue, detail }) => [href, { icon, hue, detail }] as const),
  ),
  ...BESIDE_THE_MENU,
]);

/** How the page under this very path is marked wherever it is offered. A path with a query has no entry. */
export const featureOf = (path: string): FeatureEntry =>
  FEATURES.get(path) ??
  (path.startsWith('/portal/') ? { icon: 'user', hue: 'violet' } : { icon: 'grid', hue: 'slate' });

/** The route that opens a place of the menu. */
export const routeFor = (href: string) => href;
