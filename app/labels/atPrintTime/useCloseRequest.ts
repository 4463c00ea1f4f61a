import { useEffect } from "react";
import { useStable } from "../../components/useStable";
import { onCloseRequest } from "../../platform/closeRequest";

/** For what stands in the place of the inputs: the system's way back leads to them, and not out of the flow. */
export function useCloseRequest(goBack: () => void): void {
  const leave = useStable(goBack);
  useEffect(() => onCloseRequest(leave), [leave]);
}
