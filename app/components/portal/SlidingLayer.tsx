import { type ReactNode, useState } from "react";
import { SlidingPanel, type SlidingPanelProps } from "../../platform/slidingPanel";
import { DialogFrame, Shade } from "./Layer";

interface Props extends Pick<SlidingPanelProps, "dragAfter" | "leavesAfter" | "side" | "style"> {
  readonly accessibilityLabel?: string;
  /** For a panel without a control that closes it: names the shade, which does. */
  readonly overlayAccessibilityLabel?: string;
  readonly visible: boolean;
  /** After the panel has moved out, whatever asked it to. */
  readonly onClose?: () => void;
  /** Asked before a press beside the panel, the Escape key or the system's way back closes it. */
  readonly canClose?: () => Promise<boolean>;
  readonly disableAnimation?: boolean;
  /** Milliseconds for the whole way in and out, and the least for a part of it. */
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
  visible,
  onClose,
  canClose,
  disableAnimation = false,
  openAnimationDuration = 250,
  closeAnimationDuration = 200,
  minAnimationDuration = 64,
  renderHandle,
  leavesAfter,
  children,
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
  const dismiss = async () => {
    if (!canClose || (await canClose())) setIsDismissed(true);
  };
  return (
    <DialogFrame
      accessibilityLabel={accessibilityLabel}
      isLeaving={!isShown}
      onDismiss={() => void dismiss()}
    >
      <SlidingPanel
        {...panel}
        isShown={isShown}
        leavesAfter={(release) => {
          const leaves = leavesAfter(release);
          if (leaves) setIsDismissed(true);
          return leaves;
        }}
        openDuration={disableAnimation ? 0 : openAnimationDuration}
        closeDuration={disableAnimation ? 0 : closeAnimationDuration}
        minDuration={minAnimationDuration}
        handle={renderHandle?.(() => setIsDismissed(true))}
        shade={<Shade accessibilityLabel={overlayAccessibilityLabel} onPress={() => void dismiss()} />}
        onGone={() => {
          setIsDrawn(false);
          onClose?.();
        }}
      >
        {children}
      </SlidingPanel>
    </DialogFrame>
  );
};
