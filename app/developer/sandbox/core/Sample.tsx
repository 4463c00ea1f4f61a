import { type ComponentType, createContext, useContext, useState } from "react";

interface Place {
  /** It is shown for the second time, beside the first: only that one speaks to the sandbox. */
  readonly isCopy: boolean;
  readonly takeControlId: () => number;
}

const PlaceContext = createContext<Place>({ isCopy: true, takeControlId: () => 0 });

export const useSamplePlace = (): Place => useContext(PlaceContext);

interface Props {
  readonly component: ComponentType;
  readonly isCopy: boolean;
}

/** Counts the controls that a component declares, from 0 wherever it is drawn, so that each finds its value again. */
export const Sample = ({ component: Component, isCopy }: Props) => {
  const [takeControlId] = useState(() => {
    let count = 0;
    return () => count++;
  });
  return (
    <PlaceContext value={{ isCopy, takeControlId }}>
      <Component />
    </PlaceContext>
  );
};
