import type { Plugin } from "vite";

const CONNECTION = /\/@vitest\/browser\/dist\/client\.js/;
const WAITING = "openPromise = new Promise((resolve, reject) => {";
const NOTHING_TO_MEND =
  "Vitest waits for the connection of a test page in another way now. Does it go on with the second one when the first fails? Then app/testing/pageConnection.node.ts can go.";

/**
 * Chromium drops a connection now and then that a page opens as soon as it is there. The runner opens another one two
 * seconds later, yet its page would wait for the first, and fail after a minute.
 */
export const patientPages: Plugin = {
  name: "patient-pages",
  transform: {
    filter: { id: CONNECTION },
    handler(code) {
      if (!code.includes(WAITING)) this.error(NOTHING_TO_MEND);
      const goOn =
        'ctx.ws.addEventListener("close", () => setTimeout(() => resolve(openPromise), reconnectInterval + 100));';
      return { code: code.replace(WAITING, `${WAITING}\n${goOn}`), map: null };
    },
  },
};
