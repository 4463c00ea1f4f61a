import { useMemo } from "react";
import { useSelector } from "react-redux";
import type { RenderContext } from "../../../rendering/values/RenderContext";
import { selectAtPrintTimeState } from "../state/atPrintTime";
import { createRenderContextFromState } from "../state/renderContext";

/** What the labels would be printed with now: a new one whenever something was entered. */
export const useRenderContext = (): RenderContext => {
  const { labels, inputs, renderContextConfig } = useSelector(selectAtPrintTimeState);
  return useMemo(
    () => createRenderContextFromState({ labels, inputs, renderContextConfig }),
    [labels, inputs, renderContextConfig],
  );
};
