import { pageOf, type Area } from '../area';

/** The accounts of the school. */
const people: Area = ({ records, get }) => {
  get('/people', { can: 'user:view' }, ({ query }) =>
    pageOf(
      records.accounts
        .filter(({ isPlatformUser, personId }) => !isPlatformUser && personId)
        .map(({ id, email, displayName }) => {
          const [firstName, ...rest] = displayName.split(' ');
          return { id, firstName, lastName: rest.join(' '), email };
        }),
      query,
    ),
  );
};

export default people;
