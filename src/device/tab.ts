/** The phone has no tab to close, and its back button asks the page by itself. */
export const useHeldTab = (_isHeld: boolean, _mayLeave: () => Promise<boolean>) => {};
