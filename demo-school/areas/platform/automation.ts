import { randomUUID } from 'node:crypto';
import {
  institutionSchema,
  smsTemplateSchema,
  smsTemplateStatusSchema,
  templateBuildSchema,
  templateTrySchema,
} from '@/schemas';
import { find, refuse, type Area } from '../../area';
import { bankMessagesOf, readAgain, type SmsTemplate } from '../../data/bankMessages';
import {
  markedValues,
  problemsOf,
  readsRightly,
  readSms,
  recognises,
  writeRules,
} from '../../data/smsTemplates';
import { describeDevice } from '../finance/automation';

const isLive = ({ status }: SmsTemplate) => status === 'ACTIVE' || status === 'RETIRED';

/** The service's operators teach it to read the banks' messages. */
const automation: Area = school => {
  const { now, get, post, put } = school;
  const sees = { can: 'platform:view' } as const;
  const manages = { can: ['platform:manage', 'FULL'] } as const;
  const templateOf = (id: string) =>
    find(
      bankMessagesOf(school).institutions.flatMap(({ templates }) => templates),
      id,
      'template',
    );

  get('/platform/payment-automation/institutions', sees, () => {
    const { institutions, accounts } = bankMessagesOf(school);
    return institutions.map(one => ({
      ...one,
      schoolsUsing: accounts.some(({ institutionId }) => institutionId === one.id) ? 1 : 0,
    }));
  });
  post('/platform/payment-automation/institutions', { ...manages, body: institutionSchema }, ({ body }) => {
    bankMessagesOf(school).institutions.push({ id: randomUUID(), ...body, templates: [] });
  });
  put(
    '/platform/payment-automation/institutions/:id',
    { ...manages, body: institutionSchema },
    ({ params, body }) => {
      Object.assign(find(bankMessagesOf(school).institutions, params.id, 'bank'), body);
    },
  );

  post(
    '/platform/payment-automation/templates/build',
    { ...manages, body: templateBuildSchema },
    ({ body }) => {
      const { body: message, marks, others } = body;
      if (!marks.amount || !marks.reference) {
        return { ok: false, problems: [{ message: 'The amount and the transaction id have to be marked.' }] };
      }
      const written = writeRules(message, marks);
      const expect = markedValues(message, marks);
      const samples = [{ body: message, expect }, ...others];
      const misread = samples.filter(sample => !readsRightly(written, sample));
      if (misread.length) {
        const problems = misread.map(sample => ({
          message:
            sample === samples[0]
              ? 'What is marked cannot be told from the words around it. Mark only the values themselves.'
              : `The sample with ${sample.expect?.reference ?? 'another id'} would no longer be read correctly.`,
        }));
        return { ok: false, problems };
      }
      return {
        ok: true,
        problems: [],
        ...written,
        expect,
        results: samples.map(sample => ({ fields: readSms(written, sample.body) })),
      };
    },
  );

  post('/platform/payment-automation/templates/try', { ...manages, body: templateTrySchema }, ({ body }) => {
    const problems = problemsOf(body);
    const matches = !problems.length && recognises(body, body.body);
    const fields = readSms(body, body.body);
    if (matches && !fields) {
      const message = 'The transaction id or the amount is not found in this message.';
      problems.push({ field: 'fieldRules', message });
    }
    return { matches, problems, fields };
  });

  const checkPatterns = (body: Parameters<typeof problemsOf>[0]) => {
    const [problem] = problemsOf(body);
    if (problem) refuse('VALIDATION_FAILED', problem.message);
  };
  post('/platform/payment-automation/templates', { ...manages, body: smsTemplateSchema }, ({ body }) => {
    checkPatterns(body);
    const { institutionId, ...rest } = body;
    const { templates } = find(bankMessagesOf(school).institutions, institutionId, 'bank');
    const version = Math.max(0, ...templates.map(template => template.version)) + 1;
    const updatedAt = now().toISOString();
    const template: SmsTemplate = { id: randomUUID(), version, status: 'DRAFT', updatedAt, ...rest };
    templates.unshift(template);
    return template;
  });
  put(
    '/platform/payment-automation/templates/:id',
    { ...manages, body: smsTemplateSchema },
    ({ params, body }) => {
      checkPatterns(body);
      const template = templateOf(params.id);
      if (isLive(template)) refuse('CONFLICT', 'Live templates cannot change.');
      const { institutionId: _, ...rest } = body;
      return Object.assign(template, rest, { status: 'DRAFT', updatedAt: now().toISOString() });
    },
  );

  post('/platform/payment-automation/templates/:id/test', manages, ({ params }) => {
    const template = templateOf(params.id);
    const passed =
      template.samples.length > 0 && template.samples.every(sample => readsRightly(template, sample));
    if (passed && template.status === 'DRAFT') template.status = 'TESTING';
    return { passed };
  });
  put(
    '/platform/payment-automation/templates/:id/status',
    { ...manages, body: smsTemplateStatusSchema },
    ({ params, body }) => {
      const template = templateOf(params.id);
      if (body.status === 'ACTIVE') {
        if (template.status !== 'TESTING') refuse('CONFLICT', 'Every sample has to read correctly first.');
        // The newest version of a kind takes over from the one before.
        const { templates } = bankMessagesOf(school).institutions.find(each =>
          each.templates.includes(template),
        )!;
        for (const other of templates) {
          const isSameKind =
            other.messageType === template.messageType && other.language === template.language;
          if (isSameKind && other.status === 'ACTIVE') other.status = 'RETIRED';
        }
      }
      template.status = body.status;
      template.updatedAt = now().toISOString();
      return { status: template.status };
    },
  );

  get('/platform/payment-automation/unrecognized', sees, () => bankMessagesOf(school).unread);
  post('/platform/payment-automation/reread', manages, () => readAgain(school));

  get('/platform/payment-automation/devices', sees, () =>
    bankMessagesOf(school)
      .devices.filter(({ status }) => status === 'ACTIVE')
      .map(device => describeDevice(now(), device)),
  );
  post('/platform/payment-automation/devices/:id/revoke', { ...manages, reason: true }, ({ params }) => {
    find(bankMessagesOf(school).devices, params.id, 'phone').status = 'REVOKED';
  });
};

export default automation;
