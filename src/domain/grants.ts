import type { PermissionGrant, PermissionKey } from './permissions';
import { type PermissionTemplate, ROLE_PERMISSION_TEMPLATES } from './roleTemplates';
import { entryOf } from './words';

/** An account's own grants, which decide over whatever its roles give. */
export type PermissionOverrides = { readonly [key: string]: PermissionGrant | undefined };

/** What an account may do under one key: its override if there is one, else the highest grant of its roles. */
export function resolveGrant(
  roles: readonly string[],
  overrides: PermissionOverrides,
  key: PermissionKey,
): PermissionGrant {
  const override = entryOf(overrides, key);
  if (override) return override;

  let highest: PermissionGrant = 'NONE';
  for (const role of roles) {
    const template = entryOf<PermissionTemplate>(ROLE_PERMISSION_TEMPLATES, role);
    const grant = template && entryOf<PermissionGrant>(template, key);
    if (grant === 'FULL') return grant;
    if (grant === 'LIMITED') highest = grant;
  }
  return highest;
}
