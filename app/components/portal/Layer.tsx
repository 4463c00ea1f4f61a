import {
  type ComponentProps,
  type ReactNode,
  createContext,
  useContext,
  useEffectEvent,
  useId,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from "react";
import {
  type KeyDownEvent,
  Pressable,
  type StyleProp,
  StyleSheet,
  View,
  type ViewInstance,
  type ViewStyle,
} from "react-native";
import { clock } from "../../platform/clock";
import { onCloseRequest } from "../../platform/closeRequest";
import { UnsavedContext, useLeaving } from "../../router";
import { findFocused, focusInPlace, focusInside, KEEPS_FOCUS } from "../focus";
import { Heading } from "../Text";
import { useAppTheme } from "../theme";
import { followsAtOnce } from "../useSingleTap";
import { addPopup } from "./leavePopups";
import { LeavingContext, PlaceContext, Portal } from "./Portal";

interface DialogFrameProps {
  /** Names the pop-up to those who cannot see it. Without it its `DialogTitle` does. */
  readonly accessibilityLabel?: string;
  /** Called by the Escape key and the system's way back. Without it only the pop-up's own controls close it. */
  readonly onDismiss?: () => void;
  /** Closes the pop-up when a notification opens another screen, where `onDismiss` only leads a step back. */
  readonly onLedAway?: () => void;
  readonly onKeyDown?: (event: KeyDownEvent) => void;
  /** The pop-up is moving out, so nothing in it can be pressed any more. */
  readonly isLeaving?: boolean;
  readonly style?: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

/** Covers the whole screen, wherever it is drawn, and keeps keyboard and screen reader inside. */
export const DialogFrame = (props: DialogFrameProps) => {
  const { isAbove } = useContext(PlaceContext);
  const frame = <Frame {...props} />;
  return isAbove ? frame : <Portal>{frame}</Portal>;
};

const Frame = ({
  accessibilityLabel,
  onDismiss,
  onLedAway = onDismiss,
  onKeyDown,
  isLeaving = false,
  style,
  children,
}: DialogFrameProps) => {
  const frame = useRef<ViewInstance>(null);
  /** Whoever was signed out goes on there, such as by the keyboard of a number pad. */
  const focusedBefore = useRef<ReturnType<typeof findFocused>>(null);
  const leave = useLeaving(onDismiss);
  const dismiss = useEffectEvent(() => {
    if (!isLeaving) leave?.();
  });
  const unsaved = useContext(UnsavedContext);
  const getDismiss = useEffectEvent(() => onLedAway);
  const titleId = useId();
  const { owner, isWaiting, begin, setForAll } = useContext(PlaceContext);
  const place = useMemo(
    () => ({ owner, isWaiting, begin, setForAll, isAbove: false }),
    [owner, isWaiting, begin, setForAll],
  );
  const isAroundLeaving = useContext(LeavingContext);
  useLayoutEffect(() => {
    if (isWaiting) return undefined;
    const element = frame.current;
    // Layout effects run before the pop-up can be seen, so that no key of somebody fast goes to what is behind it.
    focusInPlace(focusedBefore.current);
    focusInside(element);
    // A pop-up that stays takes the request too, so that nothing happens behind it.
    const stop = onCloseRequest(() => dismiss());
    return () => {
      stop();
      focusedBefore.current = findFocused(element);
    };
  }, [isWaiting]);
  useLayoutEffect(
    () => (isWaiting || isLeaving ? undefined : addPopup({ unsaved, getDismiss: () => getDismiss() })),
    [isWaiting, isLeaving, unsaved],
  );
  return (
    <View
      ref={frame}
      role="dialog"
      aria-modal
      aria-label={accessibilityLabel}
      aria-labelledby={accessibilityLabel === undefined ? titleId : undefined}
      tabIndex={-1}
      onKeyDown={onKeyDown}
      style={[styles.frame, isLeaving && styles.leaving, style]}
    >
      <TitleContext value={titleId}>
        <PlaceContext value={place}>
          <LeavingContext value={isLeaving || isAroundLeaving}>{children}</LeavingContext>
        </PlaceContext>
      </TitleContext>
    </View>
  );
};

const TitleContext = createContext<string | undefined>(undefined);

/** The title that people see, which names the pop-up to all others too. They also hear when it changes. */
export const DialogTitle = (props: ComponentProps<typeof Heading>) => (
  <Heading id={useContext(TitleContext)} aria-live="polite" variant="h6" numberOfLines={2} {...props} />
);

interface ShadeProps {
  readonly onPress?: () => void;
  /** A press doesn't drop what people have begun. */
  readonly keepsBegun?: boolean;
  /** Names the shade, for pop-ups that screen readers could not close in another way. */
  readonly accessibilityLabel?: string;
  readonly style?: StyleProp<ViewStyle>;
}

/**
 * Darkens what waits behind. A press that comes at once was meant for that, unless the shade has a name and is the button that
 * closes the pop-up.
 */
export const Shade = ({ onPress, keepsBegun = false, accessibilityLabel, style }: ShadeProps) => {
  const { colors } = useAppTheme();
  const [openedAt] = useState(() => clock.now());
  const leave = useLeaving(onPress);
  const unsaved = useContext(UnsavedContext);
  return (
    <Pressable
      {...KEEPS_FOCUS}
      role={accessibilityLabel ? "button" : undefined}
      aria-label={accessibilityLabel}
      aria-hidden={!accessibilityLabel}
      tabIndex={-1}
      onPress={() => {
        if (keepsBegun && unsaved.closesUnasked()) return;
        if (accessibilityLabel || !followsAtOnce(openedAt)) leave?.();
      }}
      style={[styles.shade, { backgroundColor: colors.backdrop }, style]}
    />
  );
};

interface LayerProps extends DialogFrameProps {
  readonly shadeStyle?: StyleProp<ViewStyle>;
  /** A press beside the pop-up doesn't close it, for entries that take long to make again. */
  readonly staysWhenPressedBeside?: boolean;
}

/** A pop-up that stands on a shade. A press beside it dismisses it too. */
export const Layer = ({ shadeStyle, staysWhenPressedBeside, children, ...frame }: LayerProps) => (
  <DialogFrame {...frame}>
    <Shade keepsBegun onPress={staysWhenPressedBeside ? undefined : frame.onDismiss} style={shadeStyle} />
    {children}
  </DialogFrame>
);

const styles = StyleSheet.create({
  frame: { position: "absolute", inset: 0, outlineWidth: 0 },
  leaving: { pointerEvents: "box-only" },
  shade: { position: "absolute", inset: 0 },
});
