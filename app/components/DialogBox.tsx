import type { ReactNode } from "react";
import {
  type DimensionValue,
  ScrollView,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from "react-native";
import { t } from "../core/translator";
import { IconButton } from "./IconButton";
import { Layer } from "./portal/Layer";
import { Heading } from "./Text";
import { type AppTheme, layoutMetrics, useDynamicStyleSheet } from "./theme";

/** A minimum in percent wins over the width. */
const SIZES = {
  xsmall: { width: 300, maxWidth: "90%" },
  small: { width: 400, maxWidth: "100%" },
  medium: { width: 550, minWidth: "75%", maxWidth: "100%" },
  large: { width: 700, minWidth: "85%", maxWidth: "100%" },
  full: { width: "100%", height: "100%", borderRadius: 0 },
} as const satisfies Record<string, Record<string, DimensionValue>>;

interface Props {
  readonly open?: boolean;
  /** For the dialog's own close control, a press beside it and the Escape key. */
  readonly close?: () => void;
  readonly title?: string;
  readonly hideCloseButton?: boolean;
  readonly size?: keyof typeof SIZES;
  readonly accessibilityLabel?: string;
  readonly innerStyle?: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

/** The dialog in the middle of the screen: `DialogBox.Content`, then `DialogBox.Footer` with its buttons. */
export const DialogBox = ({
  open = true,
  close,
  title,
  hideCloseButton = false,
  size = "small",
  accessibilityLabel = title,
  innerStyle,
  children,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  if (!open) return null;
  return (
    <Layer
      accessibilityLabel={accessibilityLabel}
      onDismiss={close}
      style={[styles.layer, size === "full" && styles.full]}
    >
      <View style={[styles.surface, SIZES[size], innerStyle]}>
        {title !== undefined && (
          <View style={styles.header}>
            <Heading variant="h6" style={styles.title}>
              {title}
            </Heading>
            {close && !hideCloseButton && (
              <IconButton iconName="close" accessibilityLabel={t("Close")} onPress={close} />
            )}
          </View>
        )}
        {children}
      </View>
    </Layer>
  );
};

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

interface FooterProps {
  readonly direction?: "horizontal" | "vertical";
  readonly spacing?: number;
  readonly children: ReactNode;
}

const Footer = ({ direction = "horizontal", spacing = 16, children }: FooterProps) => (
  <View style={[layout.footer, direction === "horizontal" ? layout.row : layout.column, { gap: spacing }]}>
    {children}
  </View>
);

DialogBox.Content = Content;
DialogBox.Footer = Footer;

const PADDING_SIDES = 24;

const layout = StyleSheet.create({
  scroll: { flexGrow: 0 },
  content: { paddingHorizontal: PADDING_SIDES, paddingVertical: 16, gap: 16 },
  footer: { marginTop: "auto", paddingHorizontal: PADDING_SIDES, paddingTop: 8, paddingBottom: 24 },
  row: { flexDirection: "row", flexWrap: "wrap", justifyContent: "flex-end", alignItems: "center" },
  column: { alignItems: "stretch" },
});

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    layer: { alignItems: "center", justifyContent: "center", padding: 16 },
    full: { padding: 0 },
    surface: {
      maxHeight: "100%",
      overflow: "hidden",
      borderRadius: layoutMetrics.borderRadius.lg,
      backgroundColor: colors.surface,
      boxShadow: "0 12px 40px #00000040",
    },
    header: {
      minHeight: 56,
      flexDirection: "row",
      alignItems: "center",
      gap: 8,
      paddingTop: 12,
      paddingLeft: PADDING_SIDES,
      paddingRight: 12,
    },
    title: { flex: 1 },
  });
