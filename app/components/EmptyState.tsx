import type { ReactNode } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { t } from "../core/translator";
import { Button } from "./Button";
import { Icon, type IconName } from "./icon/Icon";
import { Heading, Text } from "./Text";
import { type AppTheme, useAppTheme, useDynamicStyleSheet } from "./theme";

interface Props {
  readonly icon?: IconName;
  readonly header?: string;
  readonly caption?: string;
  /** What can be done about it, usually one button. */
  readonly children?: ReactNode;
}

/** Stands where a list or a screen has nothing to show. */
export const EmptyState = ({ icon, header, caption, children }: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  return (
    <ScrollView style={styles.fill} contentContainerStyle={styles.page}>
      <View style={styles.column}>
        {icon && <Icon name={icon} size={72} color={colors.primary} />}
        {header && (
          <Heading variant="h6" style={styles.header}>
            {header}
          </Heading>
        )}
        {caption && <Text style={styles.caption}>{caption}</Text>}
        {children && <View style={styles.actions}>{children}</View>}
      </View>
    </ScrollView>
  );
};

interface ErrorStateProps {
  readonly header?: string;
  readonly caption?: string;
  readonly onRetry?: () => void;
  readonly children?: ReactNode;
}

/** Something could not be read or done. Never looks like "nothing here". */
export const ErrorState = ({
  header = t("Something went wrong"),
  caption,
  onRetry,
  children,
}: ErrorStateProps) => (
  <EmptyState icon="alert-circle-outline" header={header} caption={caption}>
    {onRetry && (
      <Button outlined icon="refresh" onPress={onRetry}>
        {t("Retry")}
      </Button>
    )}
    {children}
  </EmptyState>
);

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    fill: { flex: 1 },
    page: { flexGrow: 1, alignItems: "center", justifyContent: "center", padding: 16, paddingBottom: 40 },
    column: { width: "100%", maxWidth: 324, alignItems: "center" },
    header: { marginTop: 16, textAlign: "center" },
    caption: { marginTop: 8, textAlign: "center", color: colors.textMuted },
    actions: { marginTop: 32, alignSelf: "stretch", gap: 8 },
  });
