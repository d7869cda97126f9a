import { api, path, type Form } from '../adapter';

/** The service's operators teach it to read the banks' messages, and look after the phones that forward them. */
export const automationConsole = {
  institutions: <T>() => api.get<T>('/platform/payment-automation/institutions'),
  /** Adds a bank, or replaces the one with this id. */
  saveInstitution: (id: string | null, body: Form<'institution'>) =>
    id
      ? api.put(path`/platform/payment-automation/institutions/${id}`, body)
      : api.post('/platform/payment-automation/institutions', body),
  buildTemplate: <T>(body: Form<'templateBuild'>) =>
    api.post<T>('/platform/payment-automation/templates/build', body),
  tryTemplate: <T>(body: Form<'templateTry'>) =>
    api.post<T>('/platform/payment-automation/templates/try', body),
  /** Adds a template, or replaces the one with this id. */
  saveTemplate: (id: string | null, body: Form<'smsTemplate'>) =>
    id
      ? api.put<{ id: string }>(path`/platform/payment-automation/templates/${id}`, body)
      : api.post<{ id: string }>('/platform/payment-automation/templates', body),
  testTemplate: (id: string) =>
    api.post<{ passed: boolean }>(path`/platform/payment-automation/templates/${id}/test`),
  setTemplateStatus: (id: string, status: Form<'smsTemplateStatus'>['status']) =>
    api.put<{ status: string }>(path`/platform/payment-automation/templates/${id}/status`, { status }),
  /** The messages that no template could read. */
  unrecognized: <T>() => api.get<T>('/platform/payment-automation/unrecognized'),
  /** Reads them all again; answers how many ended how. */
  reread: () => api.post<Record<string, number>>('/platform/payment-automation/reread'),
  fleet: <T>() => api.get<T>('/platform/payment-automation/devices'),
  revoke: (deviceId: string, reason: string) =>
    api.post(path`/platform/payment-automation/devices/${deviceId}/revoke`, {}, { reason }),
};
