/** Many browsers have nothing to share with. Going back is no failure. */
export const shareText = async (text: string): Promise<void> => {
  try {
    await navigator.share({ text });
  } catch (failure) {
    if ((failure as Error).name !== 'AbortError') throw failure;
  }
};
