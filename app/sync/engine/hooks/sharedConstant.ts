import { onError } from "../../../core/logging";
import { addPendingFontsToQueue } from "../../files/fonts";
import type { SyncHooks } from "./types";

/** Has new label fonts downloaded. */
export const sharedConstantHooks: SyncHooks = {
  async onSyncDownCompleted(rows) {
    const fonts = rows.find(({ name }) => name === "FONTS");
    if (!fonts) return;
    try {
      await addPendingFontsToQueue(String(fonts.value));
    } catch (error) {
      // A value that cannot be read must not keep the table's rows from coming.
      onError("FONTS_NOT_READ", error);
    }
  },
};
