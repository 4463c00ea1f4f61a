/*
 * Draws a heading with an optional description below it, on the surface colour of the theme.
 */
import { StyleSheet, View } from "react-native";
import { type AppTheme, Heading, Text, useDynamicStyleSheet } from "../../../../components";

interface Props {
  readonly title: string;
  /**
   * Only `undefined` leaves the text out; an empty string would still render an empty `Text` under
   * the title.
   */
  readonly description?: string;
}

/** The title of a section in a long list of options. */
export const SettingsPanelSectionHeader = ({ title, description }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View style={styles.section}>
      <Heading level={2} variant="h6" style={styles.title}>
        {title}
      </Heading>
      {description !== undefined && <Text>{description}</Text>}
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    section: { paddingHorizontal: 16, paddingVertical: 10, backgroundColor: colors.surface },
    title: { paddingVertical: 10 },
  });
