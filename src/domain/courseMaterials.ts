/** The media types of the files that a teacher may share with a class. */
export const MATERIAL_FILE_TYPES = [
  'application/pdf',
  'application/vnd.ms-powerpoint',
  'application/vnd.openxmlformats-officedocument.presentationml.presentation',
  'application/msword',
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  'application/vnd.ms-excel',
  'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  'image/jpeg',
  'image/png',
  'image/webp',
] as const;

/** The same for a file chooser's accept list; some computers know office files only by their ending. */
export const MATERIAL_FILE_ACCEPT = `${MATERIAL_FILE_TYPES.join(',')},.pdf,.ppt,.pptx,.doc,.docx,.xls,.xlsx`;

/** How a class hands homework in. */
export const SUBMISSION_KIND_LABELS = {
  TEXT: 'Typed in the box',
  FILE: 'A file',
  TEXT_AND_FILE: 'Typed, with a file',
  TEXT_OR_FILE: 'Typed or a file',
  LINK: 'A link',
  ON_PAPER: 'Handed in on paper',
} as const;

/** What a material looks like to the class. */
export type MaterialFormat =
  'note' | 'video' | 'link' | 'pdf' | 'slides' | 'document' | 'sheet' | 'image' | 'audio' | 'file';

export interface CourseMaterial {
  /** FILE, LINK, VIDEO, or TEXT for a note typed into the app. */
  kind: string;
  url?: string | null;
  file?: { mimeType?: string | null; name?: string | null } | null;
}

const FORMATS_BY_TYPE: [RegExp, MaterialFormat][] = [
  [/^application\/pdf$/, 'pdf'],
  [/presentation|powerpoint/, 'slides'],
  [/wordprocessing|msword|^text\/plain$/, 'document'],
  [/spreadsheet|ms-excel|^text\/csv$/, 'sheet'],
  [/^image\//, 'image'],
  [/^video\//, 'video'],
  [/^audio\//, 'audio'],
];

const FORMATS_BY_NAME: [RegExp, MaterialFormat][] = [
  [/\.pdf$/i, 'pdf'],
  [/\.pptx?$/i, 'slides'],
  [/\.(docx?|txt|rtf|odt)$/i, 'document'],
  [/\.(xlsx?|csv|ods)$/i, 'sheet'],
];

const firstMatch = (formats: [RegExp, MaterialFormat][], text: string | null | undefined) =>
  formats.find(([pattern]) => pattern.test(text ?? ''))?.[1];

export const materialFormat = ({ kind, url, file }: CourseMaterial): MaterialFormat => {
  if (kind === 'TEXT') return 'note';
  if (kind === 'VIDEO') return 'video';
  if (kind === 'LINK') return url && videoEmbedUrl(url) ? 'video' : 'link';
  return firstMatch(FORMATS_BY_TYPE, file?.mimeType) ?? firstMatch(FORMATS_BY_NAME, file?.name) ?? 'file';
};

const decoded = (text: string) => {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
};

const queryOf = (query: string) =>
  new Map(
    query
      .split('&')
      .filter(Boolean)
      .map(parameter => {
        const [name, value = ''] = parameter.split('=');
        return [name, decoded(value)];
      }),
  );

/** Seconds from "90", "90s", "1m30s" or "1h"; 0 from anything else. */
const secondsOf = (time: string) => {
  const [, hours = 0, minutes = 0, seconds = 0] = /^(?:(\d+)h)?(?:(\d+)m)?(?:(\d+)s?)?$/.exec(time) ?? [];
  return Number(hours) * 3600 + Number(minutes) * 60 + Number(seconds);
};

const youTubePlayer = (id: string | undefined, query: Map<string, string>) => {
  if (!id || !/^[\w-]{6,20}$/.test(id)) return null;
  const start = secondsOf(query.get('t') ?? query.get('start') ?? '');
  return `https://www.youtube-nocookie.com/embed/${id}${start > 0 ? `?start=${start}` : ''}`;
};

/** The address of a player that shows a linked video in place, or null when the link is no such video. */
export const videoEmbedUrl = (link: string) => {
  const address = /^https?:\/\/([^/?#]+)([^?#]*)(?:\?([^#]*))?/i.exec(link.trim());
  if (!address) return null;
  const [, host, path, search = ''] = address;
  const segments = path.split('/').filter(Boolean);
  const query = queryOf(search);

  switch (host.toLowerCase().replace(/^(www|m)\./, '')) {
    case 'youtu.be':
      return youTubePlayer(segments[0], query);
    case 'youtube.com':
    case 'music.youtube.com':
    case 'youtube-nocookie.com':
      if (segments[0] === 'watch') return youTubePlayer(query.get('v'), query);
      return ['shorts', 'embed', 'live', 'v'].includes(segments[0])
        ? youTubePlayer(segments[1], query)
        : null;
    case 'vimeo.com':
    case 'player.vimeo.com': {
      const id = segments.find(segment => /^\d{5,12}$/.test(segment));
      return id ? `https://player.vimeo.com/video/${id}` : null;
    }
    default:
      return null;
  }
};

const KILOBYTE = 1024;
const MEGABYTE = 1024 * KILOBYTE;

/** A file's size for people; empty when it is not known. */
export const formatFileSize = (bytes: number | null | undefined) => {
  if (!bytes || !Number.isFinite(bytes) || bytes < 0) return '';
  if (bytes < MEGABYTE) return `${Math.max(1, Math.round(bytes / KILOBYTE))} KB`;
  return `${(bytes / MEGABYTE).toFixed(bytes < 10 * MEGABYTE ? 1 : 0)} MB`;
};

// A digit right behind the mark belongs to the title: "3.5 Ratios" is about the ratio 3.5.
const CHAPTER_NUMBER = /^\s*(?:(?:chapter|unit|ምዕራፍ)\s*)?\d{1,3}\s*[.):\-–—](?!\d)\s*/i;

/** A chapter's title without the number that somebody typed in front of it; screens number chapters themselves. */
export const chapterTitle = (title: string) => title.replace(CHAPTER_NUMBER, '').trim() || title;
