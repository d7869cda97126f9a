/** Many browsers have nothing to share with. Going back is no failure. */
export const shareText = async (text: string, title?: string): Promise<void> => {
  try {
    await navigator.share({ text, title });
  } catch (failure) {
    if ((failure as Error).name !== 'AbortError') throw failure;
  }
};
