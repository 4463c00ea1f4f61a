import type { ReactNode } from "react";
import { type KeyDownEvent, StyleSheet, View } from "react-native";
import {
  RAISED,
  type AppTheme,
  Heading,
  IconButton,
  useDimensions,
  useDynamicStyleSheet,
} from "../../../components";
import { DialogFrame, Shade } from "../../../components/portal/Layer";
import { t } from "../../../core/translator";

export const ModalSize = { SMALL: "small", MEDIUM: "medium", LARGE: "large" } as const;
export type ModalSize = (typeof ModalSize)[keyof typeof ModalSize];

const getModalSize = (height: number, width: number): ModalSize => {
  if (width <= height) return width < 700 ? ModalSize.MEDIUM : ModalSize.LARGE;
  if (height < 480) return ModalSize.SMALL;
  return height > 699 ? ModalSize.LARGE : ModalSize.MEDIUM;
};

export const useModalSize = (): ModalSize => {
  const { width, height } = useDimensions();
  return getModalSize(height, width);
};

interface Props {
  readonly title: string;
  readonly titleColor?: string;
  readonly cancel: () => void;
  /** Leads to the step before. Absent in the first one. */
  readonly onBack?: () => void;
  /** Gets each key that is pressed on a keyboard while the pop-up is open. */
  readonly onKey?: (key: string) => void;
  readonly children: ReactNode;
}

/** The frame of each step of the login. A press beside it doesn't close it, since people would have to begin again. */
export const LoginModal = ({ title, titleColor, cancel, onBack, onKey, children }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const { height } = useDimensions();
  const size = useModalSize();
  const isLarge = size === ModalSize.LARGE;
  const handleKey = ({ nativeEvent: { key } }: KeyDownEvent) => onKey?.(key);
  return (
    <DialogFrame
      accessibilityLabel={title}
      onDismiss={onBack ?? cancel}
      onLedAway={cancel}
      onKeyDown={handleKey}
      style={styles.layer}
    >
      <Shade />
      <View style={[styles.card, styles[size], size === ModalSize.SMALL && { height: height - 16 }]}>
        <View style={[styles.header, isLarge && styles.largeHeader]}>
          <IconButton
            iconName={onBack ? "arrow-left" : "close"}
            accessibilityLabel={onBack ? t("Go back") : t("Close")}
            onPress={onBack ?? cancel}
          />
          <Heading
            variant={isLarge ? "h5" : "subtitle1"}
            numberOfLines={1}
            style={[styles.title, titleColor !== undefined && { color: titleColor }]}
          >
            {title}
          </Heading>
          <View style={styles.balance} />
        </View>
        {children}
      </View>
    </DialogFrame>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    layer: { alignItems: "center", justifyContent: "center" },
    card: {
      maxWidth: "100%",
      borderRadius: 16,
      overflow: "hidden",
      backgroundColor: colors.surface,
      ...RAISED,
      boxShadow: "0 12px 40px #00000040",
    },
    // In a low window the card fills the height, or its keys would be too small to hit.
    small: { width: 320 },
    medium: { width: 320, height: 410 },
    large: { width: 512, height: 512 },
    header: { height: 56, flexDirection: "row", alignItems: "center", paddingHorizontal: 4 },
    largeHeader: { height: 68, paddingHorizontal: 12 },
    title: { flex: 1, textAlign: "center" },
    /** As wide as the button on the other side, so that the title is centred. */
    balance: { width: 48 },
  });
