/** What a browser keeps of a page is its own affair. */
export async function clearKeptFiles(): Promise<void> {}
