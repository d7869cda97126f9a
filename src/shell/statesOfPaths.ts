import { getStateFromPath as find } from 'expo-router/build/fork/getStateFromPath';

type Find = typeof find;

let last: { path: string; options: Parameters<Find>[1]; state: ReturnType<Find> } | undefined;

/**
 * Stands before the router's own (see metro.config.js). For each answer that one puts all pages of the app in order
 * anew, and at the start it is asked for the same page three times. An address has one page here, whatever was open
 * before.
 */
export const getStateFromPath: Find = (path, options, segments) => {
  if (last?.path !== path || last.options !== options) {
    last = { path, options, state: find(path, options, segments) };
  }
  return last.state;
};
