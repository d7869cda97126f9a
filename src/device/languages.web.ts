/** The code of the language that the browser asks its pages for, such as "am". */
export const deviceLanguage = (): string | null => navigator.language?.split('-')[0] || null;
