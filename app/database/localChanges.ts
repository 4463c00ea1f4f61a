import { createListeners } from "../platform/listeners";

/** Tells synchronisation that this device has something to send. */
const changes = createListeners<void>();

export const emitNewDirtyRecord = (): void => changes.tell();
export const onNewDirtyRecord = changes.add;
