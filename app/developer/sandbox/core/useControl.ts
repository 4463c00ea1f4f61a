import { useEffectEvent, useLayoutEffect, useState } from "react";
import type { Control } from "./controls";
import { useSamplePlace } from "./Sample";
import { useSandbox } from "./Sandbox";
import { getValue } from "./sandboxState";

/** Adds a control to the panel, and gives its present value. */
export const useControl = <Value>(declaration: Omit<Control<Value>, "id">): Value => {
  const sandbox = useSandbox();
  const { isCopy, takeControlId } = useSamplePlace();
  const [id] = useState(takeControlId);
  const control = { id, ...declaration };
  const declare = useEffectEvent(() => sandbox.declareControl(control));
  // Compared as text, since options are often made again at each drawing.
  const content = JSON.stringify(declaration);
  useLayoutEffect(() => {
    if (!isCopy) declare();
  }, [isCopy, content]);
  return getValue(sandbox, control) as Value;
};
