import type { ReactNode } from "react";
import type { StyleProp, ViewStyle } from "react-native";
import { CentredPanel } from "../portal/CentredPanel";
import { useStylesheet } from "../theme";

interface Props {
  readonly visible: boolean;
  /** Called by a press beside the modal, the Escape key and the system's way back. */
  readonly onDismiss?: () => void;
  /** False: only the modal's own controls close it. */
  readonly dismissable?: boolean;
  /** The height of what stands above the modal, to keep it clear of the keyboard. */
  readonly offsetHeight?: number;
  /** Names the modal where its header has no title. */
  readonly accessibilityLabel?: string;
  readonly contentContainerStyle?: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

/** A notice or prompt that its screen holds itself, or that is shown through the portal. */
export const Modal = ({
  visible,
  onDismiss,
  dismissable = true,
  offsetHeight,
  accessibilityLabel,
  contentContainerStyle,
  children,
}: Props) => {
  const styles = useStylesheet(STYLES);
  return (
    visible && (
      <CentredPanel
        accessibilityLabel={accessibilityLabel}
        onDismiss={dismissable ? onDismiss : undefined}
        keyboardOffset={offsetHeight}
        style={[styles.panel, contentContainerStyle]}
      >
        {children}
      </CentredPanel>
    )
  );
};

const STYLES = [
  { query: {}, style: { panel: { width: "100%" } } },
  { query: { minWidth: 544 }, style: { panel: { width: 512 } } },
] as const;
