import { useMemo } from "react";
import { useSelector } from "react-redux";
import type { RenderContext } from "../../../rendering/values/RenderContext";
import { selectAtPrintTimeState } from "../state/atPrintTime";
import { createRenderContextFromState } from "../state/renderContext";

/** The variables with which the labels would be printed now. It is a new object after each entry. */
export const useRenderContext = (): RenderContext => {
  const { labels, inputs, products, renderContextConfig } = useSelector(selectAtPrintTimeState);
  return useMemo(
    () => createRenderContextFromState({ labels, inputs, products, renderContextConfig }),
    [labels, inputs, products, renderContextConfig],
  );
};
