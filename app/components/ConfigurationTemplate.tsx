import type { ReactNode } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { t } from "../core/translator";
import { GradientEdgeView } from "./GradientEdgeView";
import { IconButton } from "./IconButton";
import { KeyboardAvoider } from "./KeyboardAvoider";
import { type AppTheme, layoutMetrics, useAppTheme, useDimensions, useDynamicStyleSheet } from "./theme";

interface Props {
  readonly onBack?: () => void;
  /** Stays at the bottom while the content scrolls, such as the button that leads on. */
  readonly footer?: ReactNode;
  readonly children: ReactNode;
}

/**
 * The frame of the set-up pages, which come before the application itself. On a large screen it is a panel in the
 * middle.
 */
export const ConfigurationTemplate = ({ onBack, footer, children }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const { colors } = useAppTheme();
  const { isMobile, height } = useDimensions();
  // With little height a footer that stays would leave nothing of the content.
  const isLow = height < 600;
  const actions = footer && <View style={styles.column}>{footer}</View>;
  return (
    <View role="main" style={styles.page}>
      <KeyboardAvoider style={isMobile || isLow ? styles.fill : styles.panel}>
        <View style={styles.header}>
          {onBack && <IconButton iconName="arrow-left" accessibilityLabel={t("Go back")} onPress={onBack} />}
        </View>
        <ScrollView
          keyboardShouldPersistTaps="handled"
          style={styles.scroll}
          contentContainerStyle={styles.content}
        >
          <View style={styles.column}>{children}</View>
          {isLow && actions}
        </ScrollView>
        {!isLow && actions && (
          <GradientEdgeView color={colors.surface} style={styles.footer}>
            {actions}
          </GradientEdgeView>
        )}
      </KeyboardAvoider>
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    page: { flex: 1, alignItems: "center", justifyContent: "center", backgroundColor: colors.background },
    fill: { flex: 1, alignSelf: "stretch", backgroundColor: colors.surface },
    panel: {
      width: 560,
      maxWidth: "100%",
      height: "94%",
      maxHeight: 760,
      borderWidth: 1,
      borderColor: colors.divider,
      borderRadius: layoutMetrics.borderRadius.lg,
      backgroundColor: colors.surface,
    },
    header: { minHeight: 64, flexDirection: "row", alignItems: "center", paddingHorizontal: 8 },
    scroll: { flex: 1 },
    content: {
      flexGrow: 1,
      alignItems: "center",
      justifyContent: "center",
      gap: 24,
      paddingHorizontal: 24,
      paddingBottom: 24,
    },
    column: { width: "100%", maxWidth: 464, gap: 16 },
    footer: { alignItems: "center", paddingHorizontal: 24, paddingTop: 8, paddingBottom: 32 },
  });
