/*
 * Searches the files kept for the website by name and returns them with their addresses.
 */
import { fields, matches, type Area } from '../../area';
import { filesOf } from '../../data/files';
import { websiteOf } from '../../data/website';

/** The pictures that the website can use. */
const library: Area = school => {
  const files = filesOf(school);
  websiteOf(school);

  school.get('/files/library', { query: fields('search', 'limit') }, ({ query }) => {
    const found = files.keptFor('website').filter(({ name }) => matches(query.search, name));
    // A limit that is missing, 0 or not a number falls back to 60. The total counts all matches,
    // including those cut off.
    return {
      items: found
        .slice(0, Number(query.limit) || 60)
        .map(file => ({ id: file.id, originalName: file.name, url: files.addressOf(file) })),
      total: found.length,
    };
  });
};

export default library;
