import { attempt } from "../../../core/async/attempt";
import { addPendingFontsToQueue } from "../../files/fonts";
import type { SyncHooks } from "./types";

/** Has new label fonts downloaded. */
export const sharedConstantHooks: SyncHooks = {
  async onSyncDownCompleted(rows) {
    const fonts = rows.find(({ name }) => name === "FONTS");
    // An unreadable value must not keep the table's other rows from coming.
    if (fonts) await attempt("FONTS_NOT_READ", () => addPendingFontsToQueue(String(fonts.value)));
  },
};
