import { StyleSheet, View } from "react-native";
import { t } from "../../core/translator";
import { IconButton } from "../IconButton";
import { Heading, Text } from "../Text";
import { layoutMetrics, useAppTheme } from "../theme";

export const WEB_VIEW_ACTIONS = {
  BACK: "BACK",
  FORWARD: "FORWARD",
  REFRESH: "REFRESH",
  /** Adds no button, but a second bar with the address. */
  MODIFY_URL: "MODIFY_URL",
} as const;
export type WebViewAction = keyof typeof WEB_VIEW_ACTIONS;

interface Props {
  readonly title: string | null;
  readonly url: string | null | undefined;
  readonly actions: readonly WebViewAction[];
  readonly canGoBack: boolean;
  readonly canGoForward: boolean;
  readonly expanded: boolean;
  readonly onBack: () => void;
  readonly onForward: () => void;
  readonly onRefresh: () => void;
  readonly onClosePress?: () => void;
  readonly onFullScreenPress?: () => void;
  readonly onOpenExternal?: () => void;
}

/** The ways through the pages of a web view, and out of it. */
export const WebViewHeader = ({
  title,
  url,
  actions,
  canGoBack,
  canGoForward,
  expanded,
  onBack,
  onForward,
  onRefresh,
  onClosePress,
  onFullScreenPress,
  onOpenExternal,
}: Props) => {
  const { colors } = useAppTheme();
  const hasTitleBar = actions.includes("MODIFY_URL");
  const close = onClosePress && (
    <IconButton iconName="close" size={24} accessibilityLabel={t("Close")} onPress={onClosePress} />
  );
  const heading = title ? (
    <Heading variant="subtitle1" numberOfLines={1} style={styles.title}>
      {title}
    </Heading>
  ) : (
    <View style={styles.title} />
  );
  return (
    <View style={[styles.header, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      {hasTitleBar && (
        <View style={styles.bar}>
          {close}
          {heading}
          {onOpenExternal && (
            <IconButton
              iconName="open-in-new"
              size={24}
              accessibilityLabel={t("Open in browser")}
              onPress={onOpenExternal}
            />
          )}
        </View>
      )}
      <View style={styles.bar}>
        {actions.includes("BACK") && (
          <IconButton
            iconName="arrow-left"
            size={24}
            accessibilityLabel={t("Back")}
            disabled={!canGoBack}
            onPress={onBack}
          />
        )}
        {actions.includes("FORWARD") && (
          <IconButton
            iconName="arrow-right"
            size={24}
            accessibilityLabel={t("Forward")}
            disabled={!canGoForward}
            onPress={onForward}
          />
        )}
        {actions.includes("REFRESH") && (
          <IconButton iconName="refresh" size={24} accessibilityLabel={t("Refresh")} onPress={onRefresh} />
        )}
        {hasTitleBar ? (
          <Text variant="body2" numberOfLines={1} style={[styles.title, { color: colors.textMuted }]}>
            {url}
          </Text>
        ) : (
          <>
            {heading}
            {close}
          </>
        )}
        {onFullScreenPress && (
          <IconButton
            iconName={expanded ? "arrow-collapse" : "arrow-expand"}
            size={24}
            accessibilityLabel={expanded ? t("Leave fullscreen") : t("Fullscreen")}
            onPress={onFullScreenPress}
          />
        )}
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  header: { borderBottomWidth: 1 },
  bar: {
    minHeight: layoutMetrics.touchTarget,
    flexDirection: "row",
    alignItems: "center",
    paddingHorizontal: layoutMetrics.padding.mini,
  },
  title: { flex: 1, paddingHorizontal: layoutMetrics.padding.sm, textAlign: "center" },
});
