import type { PageMessage } from "./types";

/**
 * Hands a message to the page in which it runs. A page may have given way to another one since it was looked at, so the script
 * looks again.
 */
export const WebViewScript = ({ origin, values }: PageMessage): string => {
  const site = JSON.stringify(origin);
  return `if (location.origin === ${site}) postMessage(${JSON.stringify(values)}, ${site}); true;`;
};
