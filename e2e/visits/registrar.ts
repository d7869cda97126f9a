import { idOf } from '../../demo-school/data/ids';
import type { Visits } from '../visits';

export default {
  '/admissions/[id]': { as: 'registrar', at: () => `/admissions/${idOf('application', 8)}` },
  '/apply/[school]/track': { as: 'parent', at: () => '/apply/selam/track?code=SEL123456' },
  '/verify/[code]': {
    as: 'parent',
    at: () => `/verify/${idOf('document', 1).replaceAll('-', '').slice(0, 10)}`,
  },
} satisfies Visits;
