import { createListeners } from "../platform/listeners";

/** Tells synchronisation that there are changes to send. */
const changes = createListeners<void>();

export const emitNewDirtyRecord = (): void => changes.tell();
export const onNewDirtyRecord = changes.add;
