import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from "react";
import { StyleSheet, View, type ViewInstance } from "react-native";
import { followDrags } from "./drag.web";
import { type Movement, createMovement } from "./movement.web";
import type { Release, SlidingPanel as SlidingPanelType } from "./types";

export type * from "./types";

/** On a page every view is an element. */
const elementOf = (view: RefObject<ViewInstance | null>) => view.current as unknown as HTMLElement;

export const SlidingPanel: SlidingPanelType = ({
  side,
  isShown,
  onThere,
  onGone,
  openDuration,
  closeDuration,
  minDuration,
  dragAfter,
  leavesAfter,
  shade,
  handle,
  style,
  children,
}) => {
  const panel = useRef<ViewInstance>(null);
  const shadeBox = useRef<ViewInstance>(null);
  const [movement, setMovement] = useState<Movement | null>(null);

  const move = useEffectEvent(async (isComing: boolean) => {
    const hasArrived = await movement?.moveTo(
      isComing ? 0 : movement.getSize(),
      isComing ? openDuration : closeDuration,
      minDuration,
    );
    if (!hasArrived) return;
    if (isComing) onThere?.();
    else onGone();
  });
  const release = useEffectEvent((at: Release) => void move(!leavesAfter(at)));

  // Before the first picture, so that the panel is not seen at its place.
  useLayoutEffect(() => {
    const made = createMovement(elementOf(panel), elementOf(shadeBox), side);
    made.place(made.getSize());
    setMovement(made);
  }, [side]);
  useLayoutEffect(() => {
    if (movement) void move(isShown);
  }, [movement, isShown]);
  useEffect(() => {
    if (!movement || dragAfter === undefined) return;
    return followDrags(elementOf(panel), movement, {
      side,
      after: dragAfter,
      onRelease: (at) => release(at),
    });
  }, [movement, dragAfter, side]);

  return (
    <>
      <View ref={shadeBox} style={SHADE_BOX}>
        {shade}
      </View>
      <View ref={panel} style={style}>
        {handle}
        {children}
      </View>
    </>
  );
};

/** The box covers everything, but only the shade in it can be pressed. */
const SHADE_BOX = { ...StyleSheet.absoluteFill, pointerEvents: "box-none" } as const;
