import { type ReactNode, useEffect, useEffectEvent, useState } from "react";
import {
  type DimensionValue,
  ScrollView,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from "react-native";
import { t } from "../core/translator";
import { clock } from "../platform/clock";
import { IconButton } from "./IconButton";
import { Layer } from "./portal/Layer";
import { Heading } from "./Text";
import { type AppTheme, useDynamicStyleSheet } from "./theme";
import { motion } from "./theme/motion";

export const DrawerPosition = { Left: "left", Right: "right" } as const;
export type DrawerPosition = (typeof DrawerPosition)[keyof typeof DrawerPosition];

interface Props {
  readonly visible: boolean;
  /** After the drawer has moved out, whatever asked it to. */
  readonly onClose?: () => void;
  readonly position?: DrawerPosition;
  readonly width?: DimensionValue;
  /** Asked before a press beside the drawer closes it. */
  readonly canClose?: () => Promise<boolean>;
  readonly accessibilityLabel?: string;
  readonly children: ReactNode;
}

const OPENING = 250;
const CLOSING = 200;

/** A panel that slides in from the side: `Drawer.Header`, then `Drawer.Content`. */
export const Drawer = ({
  visible,
  onClose,
  position = DrawerPosition.Right,
  width = 400,
  canClose,
  accessibilityLabel,
  children,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const [isDrawn, setIsDrawn] = useState(visible);
  const [isDismissed, setIsDismissed] = useState(false);
  const isLeaving = isDrawn && (isDismissed || !visible);

  const [wasVisible, setWasVisible] = useState(visible);
  if (visible !== wasVisible) {
    setWasVisible(visible);
    if (visible) {
      setIsDrawn(true);
      setIsDismissed(false);
    }
  }

  const finish = useEffectEvent(() => {
    setIsDrawn(false);
    onClose?.();
  });
  useEffect(() => {
    if (!isLeaving) return;
    // Opened again on its way out, it has not closed.
    const end = clock.setTimeout(() => finish(), CLOSING);
    return () => clock.clearTimeout(end);
  }, [isLeaving]);

  const dismiss = async () => {
    if (!canClose || (await canClose())) setIsDismissed(true);
  };

  if (!isDrawn) return null;
  const isLeft = position === DrawerPosition.Left;
  return (
    <Layer
      accessibilityLabel={accessibilityLabel}
      onDismiss={() => void dismiss()}
      shadeStyle={[styles.shade, isLeaving && styles.shadeLeaving]}
    >
      <View
        style={[
          styles.panel,
          { width },
          isLeft ? styles.left : styles.right,
          isLeaving && (isLeft ? styles.outLeft : styles.outRight),
        ]}
      >
        {children}
      </View>
    </Layer>
  );
};

interface HeaderProps {
  readonly title: string;
  readonly onClose?: () => void;
  readonly closeIcon?: "arrow-left" | "close";
  readonly rightItem?: ReactNode;
}

const Header = ({ title, onClose, closeIcon = "close", rightItem }: HeaderProps) => (
  <View style={layout.header}>
    {onClose && (
      <IconButton
        iconName={closeIcon}
        accessibilityLabel={closeIcon === "close" ? t("Close") : t("Go back")}
        onPress={onClose}
      />
    )}
    <Heading variant="h6" numberOfLines={1} style={layout.title}>
      {title}
    </Heading>
    {rightItem}
  </View>
);

const Content = ({
  children,
  style,
}: {
  readonly children: ReactNode;
  readonly style?: StyleProp<ViewStyle>;
}) => (
  <ScrollView style={layout.scroll} contentContainerStyle={[layout.content, style]}>
    {children}
  </ScrollView>
);

const Footer = ({ children }: { readonly children: ReactNode }) => (
  <View style={layout.footer}>{children}</View>
);

Drawer.Header = Header;
Drawer.Content = Content;
Drawer.Footer = Footer;

const layout = StyleSheet.create({
  header: { minHeight: 64, flexDirection: "row", alignItems: "center", gap: 8, paddingHorizontal: 8 },
  title: { flex: 1, paddingLeft: 8 },
  scroll: { flex: 1 },
  content: { padding: 16, gap: 16 },
  footer: { padding: 16 },
});

const OUT_LEFT = [{ translateX: "-105%" }] as const;
const OUT_RIGHT = [{ translateX: "105%" }] as const;

const entering = (from: typeof OUT_LEFT | typeof OUT_RIGHT) =>
  motion({
    animationKeyframes: { "0%": { transform: from }, "100%": { transform: [{ translateX: 0 }] } },
    animationDuration: `${OPENING}ms`,
    animationTimingFunction: "ease-out",
    transitionProperty: "transform",
    transitionDuration: `${CLOSING}ms`,
    transitionTimingFunction: "ease-in",
  });

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    shade: motion({
      animationKeyframes: { "0%": { opacity: 0 }, "100%": { opacity: 1 } },
      animationDuration: `${OPENING}ms`,
      transitionProperty: "opacity",
      transitionDuration: `${CLOSING}ms`,
    }),
    shadeLeaving: { opacity: 0 },
    panel: {
      position: "absolute",
      top: 0,
      bottom: 0,
      maxWidth: "100%",
      backgroundColor: colors.surface,
      boxShadow: "0 8px 24px #00000033",
    },
    left: { left: 0, ...entering(OUT_LEFT) },
    right: { right: 0, ...entering(OUT_RIGHT) },
    outLeft: { transform: OUT_LEFT },
    outRight: { transform: OUT_RIGHT },
  });
