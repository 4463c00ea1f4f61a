/*
 * Lays out a heading with its content below and, if `onEdit` is given, a pencil beside the title.
 * The title is also put into the pencil's accessibility label, so that several pencils on one
 * screen can be told apart by a screen reader.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Heading, IconButton, useAppTheme } from "../../../components";
import { t } from "../../../core/translator";

interface Props {
  readonly title: string;
  /** Opens the step in which this part can be changed. */
  readonly onEdit?: () => void;
  readonly children: ReactNode;
}

/** A part of an availability below its title. */
export const Section = ({ title, onEdit, children }: Props) => {
  const { colors } = useAppTheme();
  return (
    <View style={styles.section}>
      <View style={styles.header}>
        <Heading level={2} variant="h6" style={styles.title}>
          {title}
        </Heading>
        {onEdit && (
          <IconButton
            iconName="pencil"
            color={colors.primary}
            accessibilityLabel={t("Change: %{title}", { title })}
            onPress={onEdit}
          />
        )}
      </View>
      {children}
    </View>
  );
};

/**
 * The title takes up all the free width, which keeps the pencil at the far edge whatever the
 * title's length.
 */
const styles = StyleSheet.create({
  section: { gap: 8 },
  header: { flexDirection: "row", alignItems: "center" },
  title: { flex: 1 },
});
