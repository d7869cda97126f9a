import { expect, it } from 'vitest';
import { PRIVACY_CONTACT_EMAIL, PRIVACY_POLICY, privacyPolicyFor } from './privacyPolicy';

const textOf = (policy: typeof PRIVACY_POLICY) => policy.flatMap(section => section.paragraphs).join('\n');

it('tells the policy in the name of the service', () => {
  expect(privacyPolicyFor()).toBe(PRIVACY_POLICY);
  expect(PRIVACY_POLICY.map(section => section.paragraphs.length)).toEqual([2, 6, 2, 4, 3, 2, 3, 1, 1, 2, 2]);
  expect(textOf(PRIVACY_POLICY)).not.toMatch(/['"]/);
});

it('tells a school’s policy without the name and the address of the service', () => {
  const policy = privacyPolicyFor({ name: 'Lucy $& School', contactEmail: 'office@lucy.example' });
  const text = textOf(policy);
  expect(text).toMatch(/^Lucy \$& School runs its day on school-management software: /);
  expect(text).toMatch(/\nQuestions: office@lucy\.example, or the school’s office\.$/);
  expect(text).not.toMatch(/vorl|zaderud|ask us/i);
  expect(text).not.toContain(PRIVACY_CONTACT_EMAIL);
  expect(policy.map(section => section.heading)).toEqual(PRIVACY_POLICY.map(section => section.heading));
});

it.each([undefined, ''])('sends questions to the office when the address is %j', contactEmail => {
  expect(textOf(privacyPolicyFor({ name: 'Lucy School', contactEmail }))).toMatch(
    /\nQuestions: the school’s office\.$/,
  );
});
