/*
 * Runs the school schemas against small tables of input. Each pair holds what is sent and, beside
 * it, either the value that must come out or the complaints, written as path and message. Valid
 * base objects are spread and changed in one or two fields, so that a complaint can be traced to
 * that change.
 */
import {
  createAnnouncementSchema,
  createBranchSchema,
  createSupportTicketSchema,
  onboardingStepSchema,
  registerSchoolSchema,
  requestGovernanceExceptionSchema,
  updateBranchSchema,
} from './schools';
import { reads } from './testing';

const school = {
  schoolName: 'Bole Academy',
  schoolType: 'PRIVATE',
  desiredSlug: 'bole',
  contactName: 'Almaz Bekele',
  contactEmail: 'almaz@school.example',
  contactPhone: '+251912345678',
  approximateStudents: 120,
  branchCount: 1,
  city: 'Adama',
  region: 'OROMIA',
  acceptedTerms: true,
};
/**
 * Both a missing value and the text 'true' must give this one message, since only the boolean true
 * counts as consent.
 */
const TERMS = ['acceptedTerms: You must accept the terms of service to continue'];
// ' B ' is trimmed to one letter, below the minimum of three. The count sent as text is refused,
// not converted, and both complaints arrive together.
reads('a registration', registerSchoolSchema, [
  [school, school],
  [{ ...school, acceptedTerms: undefined }, TERMS],
  [{ ...school, acceptedTerms: 'true' }, TERMS],
  [
    { ...school, schoolName: ' B ', approximateStudents: '120' },
    [
      'schoolName: Enter the school name',
      'approximateStudents: Invalid input: expected number, received string',
    ],
  ],
]);

/**
 * The lower-case code must come out as 'MAIN-1'. Capitals do not rescue 'main 1', because the
 * space remains, and ' 07:30' fails because hours are not trimmed.
 */
const branch = { name: 'Main', code: 'main-1' };
reads('a new branch', createBranchSchema, [
  [
    branch,
    {
      name: 'Main',
      code: 'MAIN-1',
      branchType: 'MAIN_CAMPUS',
      isHeadquarters: false,
      operatingModel: 'SEMI_AUTONOMOUS',
    },
  ],
  [
    { ...branch, code: 'main 1', openingTime: ' 07:30', closingTime: '24:00' },
    ['code: Use capital letters, numbers and hyphens', 'openingTime: Use HH:MM', 'closingTime: Use HH:MM'],
  ],
]);
// An empty change must stay empty. Any default that appeared here would overwrite a stored value.
reads('a changed branch', updateBranchSchema, [[{}, {}]]);

/**
 * The text '1' is no step number, so it fails exactly as 7 does.
 */
const STEP = ["step: Invalid discriminator value. Expected '1' | '2' | '3' | '4' | '5' | '6'"];
reads('a setup step', onboardingStepSchema, [
  [{ step: 7 }, STEP],
  [{ step: '1', branding: {} }, STEP],
  [{ step: 1, branding: { logoUrl: 'javascript:alert(1)' } }, ['branding.logoUrl: Invalid URL']],
  [{ step: 3, branches: [] }, ['branches: Too small: expected array to have >=1 items']],
  [
    { step: 5, import: {} },
    { step: 5, import: {} },
  ],
  [{ step: 6, confirm: false }, ['confirm: Invalid input: expected true']],
]);

const ticket = { category: 'BUG', subject: 'Printing', description: 'The report cards print twice.' };
reads('a support ticket', createSupportTicketSchema, [
  [ticket, { ...ticket, priority: 'MEDIUM', attachments: [] }],
  [{ ...ticket, attachments: ['https://a.example/1', '/2'] }, ['attachments.1: Invalid URL']],
]);

/**
 * The day alone is read as midnight UTC. An empty list of channels is an error, as the default
 * only replaces an absent one.
 */
const notice = { type: 'FEATURE', title: 'New: clubs', body: 'Clubs can now meet twice a week.' };
reads('an announcement', createAnnouncementSchema, [
  [
    { ...notice, publishAt: '2026-08-25' },
    {
      ...notice,
      priority: 'NORMAL',
      audience: 'ALL',
      audienceMeta: {},
      channels: ['IN_APP'],
      publishAt: new Date('2026-08-25'),
    },
  ],
  [
    { ...notice, channels: [] },
    [
      'channels: Too small: expected array to have >=1 items',
      'publishAt: Invalid input: expected date, received undefined',
    ],
  ],
]);

const request = { settingKey: 'fees.late', justification: 'Families here are paid at month end.' };
reads('an exception', requestGovernanceExceptionSchema, [
  [request, request],
  [
    { ...request, requestedValue: null },
    { ...request, requestedValue: null },
  ],
]);
