import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { type AppTheme, Heading, Text, useDynamicStyleSheet } from "../../components";

interface SectionProps {
  readonly title: string;
  /** Shown at the end of the title. */
  readonly actions?: ReactNode;
  readonly children: ReactNode;
}

/** A part of the page of a sensor or gateway. */
export const DetailsSection = ({ title, actions, children }: SectionProps) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View style={styles.section}>
      <View style={styles.header}>
        <Heading level={2} variant="subtitle1" style={styles.title}>
          {title}
        </Heading>
        {actions && <View style={styles.actions}>{actions}</View>}
      </View>
      {children}
    </View>
  );
};

interface RowProps {
  readonly label: string;
  /** A text, or another component. */
  readonly children: ReactNode;
}

export const DetailsRow = ({ label, children }: RowProps) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View style={styles.row}>
      <Text style={styles.label}>{label}</Text>
      {typeof children === "string" ? <Text style={styles.value}>{children}</Text> : children}
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    section: {
      gap: 12,
      padding: 16,
      borderWidth: 1,
      borderRadius: 8,
      borderColor: colors.divider,
      backgroundColor: colors.surface,
    },
    header: { flexDirection: "row" },
    title: { flex: 1 },
    // The buttons are larger than their line, which must not grow.
    actions: { flexDirection: "row", marginVertical: -12, marginRight: -12 },
    row: { flexDirection: "row", justifyContent: "space-between", gap: 16 },
    label: { flexShrink: 1, color: colors.textMuted },
    value: { flexShrink: 1, textAlign: "right" },
  });
