/*
 * Turns touches, wheel turns and arrow keys into changes of a view, and draws its children moved,
 * turned and scaled by it. While fingers move, the change gathers in local state and is joined to
 * `view` for drawing; the parent gets it once, when the touch ends. Wheel and keys skip that state
 * and report each step at once. The parent has to fold what it gets into `view`, since the local
 * change is then reset.
 */
import { type ReactNode, useRef, useState } from "react";
import {
  type GestureResponderEvent,
  type KeyDownEvent,
  type LayoutRectangle,
  StyleSheet,
  View,
  type ViewStyle,
} from "react-native";
import { motion } from "../../components/theme/motion";
import { t } from "../../core/translator";
import { AT_REST, combine, followFingers, type LabelView, limit } from "./view";

interface Props {
  readonly area: Pick<LayoutRectangle, "width" | "height">;
  readonly view: LabelView;
  /** Moves the view gradually to its new place. */
  readonly isGliding: boolean;
  /** Gets the movement made with fingers, wheel or keys. */
  readonly onGesture: (gesture: LabelView) => void;
  readonly children: ReactNode;
}

interface Wheel {
  readonly nativeEvent: { readonly deltaY: number };
}

/**
 * Points for one key press. ArrowUp gives a pan of y -40, which is upwards on the screen.
 */
const STEP = 40;
const KEYS: Readonly<Record<string, LabelView["pan"]>> = {
  ArrowLeft: { x: -STEP, y: 0 },
  ArrowRight: { x: STEP, y: 0 },
  ArrowUp: { x: 0, y: -STEP },
  ArrowDown: { x: 0, y: STEP },
};

const fingersOf = ({ nativeEvent: { touches } }: GestureResponderEvent) =>
  touches.map(({ pageX, pageY }) => ({ x: pageX, y: pageY }));

/**
 * Lets people move, turn and enlarge its content with two fingers, all at once. Meanwhile only this view is drawn
 * again.
 */
export const GestureView = ({ area, view, isGliding, onGesture, children }: Props) => {
  // A ref, since a new finger position alone needn't draw anything.
  const fingers = useRef<ReturnType<typeof fingersOf>>([]);
  const [gesture, setGesture] = useState(AT_REST);

  // Also runs when another finger comes down, so the next move is compared with the same fingers.
  const begin = (event: GestureResponderEvent) => {
    fingers.current = fingersOf(event);
  };
  const follow = (event: GestureResponderEvent) => {
    const before = fingers.current;
    const after = fingersOf(event);
    // Each move is measured from the last one, not from the start, so the steps have to be
    // combined.
    fingers.current = after;
    setGesture((current) => combine(current, followFingers(before, after)));
  };
  const end = () => {
    // A press without a move leaves the very same AT_REST object, so comparing by identity is
    // enough.
    if (gesture === AT_REST) return;
    onGesture(gesture);
    setGesture(AT_REST);
  };
  const press = (event: KeyDownEvent) => {
    const pan = KEYS[event.nativeEvent.key];
    // Other keys, such as Tab, keep their usual effect.
    if (!pan) return;
    event.preventDefault();
    onGesture({ ...AT_REST, pan });
  };
  // Equal turns change the scale by equal ratios. A deltaY of -100 gives about 1.40 and 100 gives
  // about 0.72, so turning back undoes a turn, and the scale can't reach zero or below.
  const onWheel = ({ nativeEvent: { deltaY } }: Wheel) =>
    onGesture({ ...AT_REST, scale: Math.exp(-deltaY / 300) });

  const { scale, rotation, pan } = limit(combine(view, gesture), area);
  return (
    <View
      {...{ onWheel }}
      role="group"
      aria-label={t("Print preview")}
      tabIndex={0}
      onKeyDown={press}
      onStartShouldSetResponder={() => true}
      onResponderTerminationRequest={() => false}
      onResponderGrant={begin}
      onResponderStart={begin}
      onResponderMove={follow}
      onResponderRelease={end}
      onResponderTerminate={end}
      style={styles.frame}
    >
      <View
        style={[
          styles.row,
          isGliding && gesture === AT_REST && styles.gliding,
          {
            transform: [
              { translateX: pan.x },
              { translateY: pan.y },
              { rotate: `${rotation}rad` },
              { scale },
            ],
          },
        ]}
      >
        {children}
      </View>
    </View>
  );
};

/**
 * `touchAction` keeps the browser from scrolling or zooming with the same touches.
 */
const styles = StyleSheet.create({
  frame: {
    ...StyleSheet.absoluteFill,
    alignItems: "center",
    justifyContent: "center",
    overflow: "hidden",
    userSelect: "none",
    ...({ touchAction: "none" } as ViewStyle),
  },
  row: { flexDirection: "row", alignItems: "center", gap: 10, pointerEvents: "none" },
  gliding: motion({ transitionProperty: "transform", transitionDuration: "400ms" }),
});
