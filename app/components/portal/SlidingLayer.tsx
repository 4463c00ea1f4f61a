import { type ReactNode, useContext, useState } from "react";
import { SlidingPanel, type SlidingPanelProps } from "../../platform/slidingPanel";
import { UnsavedContext, useLeaving } from "../../router";
import { DialogFrame, Shade } from "./Layer";

interface Props extends Pick<SlidingPanelProps, "dragAfter" | "leavesAfter" | "side" | "style"> {
  readonly accessibilityLabel?: string;
  /** Names the shade, where only a press on that closes the panel. */
  readonly overlayAccessibilityLabel?: string;
  readonly staysWhenPressedBeside?: boolean;
  readonly visible: boolean;
  /** Called after the panel has moved out, whatever closed it. */
  readonly onClose?: () => void;
  readonly disableAnimation?: boolean;
  /**
   * Milliseconds in which the panel moves in and out. A panel that was dragged part of the way takes a share of them,
   * but never less than the third value.
   */
  readonly openAnimationDuration?: number;
  readonly closeAnimationDuration?: number;
  readonly minAnimationDuration?: number;
  /** The upper part of a panel that can also be dragged where its content scrolls. */
  readonly renderHandle?: (close: () => void) => ReactNode;
  readonly children: ReactNode;
}

/** A pop-up that slides in over a shade, and out when it is asked to close. */
export const SlidingLayer = ({
  accessibilityLabel,
  overlayAccessibilityLabel,
  staysWhenPressedBeside,
  visible,
  onClose,
  disableAnimation = false,
  openAnimationDuration = 250,
  closeAnimationDuration = 200,
  minAnimationDuration = 64,
  ...panel
}: Props) => {
  const [isDrawn, setIsDrawn] = useState(visible);
  const [isDismissed, setIsDismissed] = useState(false);
  const [wasVisible, setWasVisible] = useState(visible);
  if (visible !== wasVisible) {
    setWasVisible(visible);
    if (visible) {
      setIsDrawn(true);
      setIsDismissed(false);
    }
  }
  if (!isDrawn) return null;

  const isShown = visible && !isDismissed;
  const dismiss = () => setIsDismissed(true);
  return (
    <DialogFrame accessibilityLabel={accessibilityLabel} isLeaving={!isShown} onDismiss={dismiss}>
      <Panel
        {...panel}
        isShown={isShown}
        dismiss={dismiss}
        openDuration={disableAnimation ? 0 : openAnimationDuration}
        closeDuration={disableAnimation ? 0 : closeAnimationDuration}
        minDuration={minAnimationDuration}
        shade={
          <Shade
            accessibilityLabel={overlayAccessibilityLabel}
            onPress={staysWhenPressedBeside ? undefined : dismiss}
          />
        }
        onGone={() => {
          setIsDrawn(false);
          onClose?.();
        }}
      />
    </DialogFrame>
  );
};

interface PanelProps extends SlidingPanelProps, Pick<Props, "renderHandle"> {
  readonly dismiss: () => void;
}

/** A panel with unsaved entries that is dragged out goes back to its place, and asks there whether they may be lost. */
const Panel = ({ dismiss, renderHandle, leavesAfter, ...panel }: PanelProps) => {
  const unsaved = useContext(UnsavedContext);
  const leave = useLeaving(dismiss);
  return (
    <SlidingPanel
      {...panel}
      handle={renderHandle?.(leave)}
      leavesAfter={(release) => {
        if (!leavesAfter(release)) return false;
        leave();
        return !unsaved.isThere();
      }}
    />
  );
};
