import { useEffect, useEffectEvent } from "react";
import type { PopupProps } from "./host";

/** For a pop-up that does not move out: asked to close, it is gone. */
export const useEndWhenClosed = ({ open, cancel }: Pick<PopupProps, "open" | "cancel">): void => {
  const end = useEffectEvent(cancel);
  useEffect(() => {
    if (!open) end();
  }, [open]);
};
