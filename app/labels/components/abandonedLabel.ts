import { useEffect } from "react";
import { createListeners } from "../../platform/listeners";

const abandoned = createListeners<void>();

/** Closes the label that somebody has begun to fill in and left. */
export const closeAbandonedLabel = abandoned.tell;

/** For a pop-up in which people fill in a label. Nobody owns it, so it doesn't wait for whoever has begun it. */
export const useEndWhenAbandoned = (cancel: () => void): void =>
  useEffect(() => abandoned.add(cancel), [cancel]);
