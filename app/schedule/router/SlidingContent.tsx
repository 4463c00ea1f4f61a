import { type ReactNode, useState } from "react";
import { useLocation } from "../../router";
import { getEntry } from "./entries";
import { Slides } from "./Slides";

interface Props {
  /** The id of what is shown, from the path. */
  readonly id: string;
  readonly children: (id: string) => ReactNode;
}

/** The part of a screen that moves when a push with `AnimationStyle.SUBTLE_SLIDE` changes its path. */
export const SlidingContent = ({ id, children }: Props) => {
  const location = useLocation();
  const present = { key: location.key, side: getEntry(location).contentSide ?? "right", id };
  const [steps, setSteps] = useState([present]);
  const last = steps.at(-1);
  if (last && last.id !== id) setSteps([last, present]);
  return <Slides slides={steps.map((step) => ({ ...step, content: children(step.id) }))} />;
};
