import { type ComponentType, createContext, useContext, useState } from "react";

interface Place {
  /**
   * The component is drawn a second time beside the first, as in both themes. Only the first one reports to the
   * sandbox.
   */
  readonly isCopy: boolean;
  readonly takeControlId: () => number;
}

const PlaceContext = createContext<Place>({ isCopy: true, takeControlId: () => 0 });

export const useSamplePlace = (): Place => useContext(PlaceContext);

interface Props {
  readonly component: ComponentType;
  readonly isCopy: boolean;
}

/**
 * Numbers the controls that a component declares, so that they have the same ids in each drawing and find their values
 * again.
 */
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
