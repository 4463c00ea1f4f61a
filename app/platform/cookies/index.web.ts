import type { Cookies } from "./types";

export type * from "./types";

/** A page reaches its own site's cookies only. Those of other sites belong to the browser. */
export const cookies: Cookies = {
  clear: async () => {
    const all = await cookieStore.getAll();
    await Promise.all(all.map(({ name }) => cookieStore.delete(name ?? "")));
  },
};
