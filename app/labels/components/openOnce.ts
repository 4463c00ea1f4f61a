import type { ShowPortalAsync } from "../../components/portal/host";

/** Where a window of a label is open, or about to open. */
const places = new WeakSet<ShowPortalAsync>();

/**
 * Opens a window for a press on a label. A second tap on it opens no second one. The promise resolves when the window
 * is closed.
 */
export async function openOnce(show: ShowPortalAsync, open: () => Promise<unknown>): Promise<void> {
  if (places.has(show)) return;
  places.add(show);
  try {
    await open();
  } finally {
    places.delete(show);
  }
}
