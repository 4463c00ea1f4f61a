import { type ReactNode, useEffect, useState } from "react";
import { useStable } from "../../components/useStable";
import { onCloseRequest } from "../../platform/closeRequest";
import { createUnsaved, UnsavedContext } from "../../router";

interface Props {
  readonly goBack: () => void;
  readonly children: ReactNode;
}

/** Shown in place of the inputs. Every way back, also the system's, leads to the inputs and not out of the flow. */
export const InPlaceOfInputs = ({ goBack, children }: Props) => {
  const [unsaved] = useState(createUnsaved);
  const leave = useStable(goBack);
  useEffect(() => onCloseRequest(leave), [leave]);
  return <UnsavedContext value={unsaved}>{children}</UnsavedContext>;
};
