import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Heading, Text } from "../../components";

interface Props {
  readonly title?: string;
  readonly description: string;
  /** Drawn above the title. */
  readonly icon?: ReactNode;
  /** Buttons that help. */
  readonly children?: ReactNode;
}

/** Shown in place of a file that can't be shown. */
export const ViewerMessage = ({ title, description, icon, children }: Props) => (
  <View role="status" style={styles.message}>
    {icon}
    {title !== undefined && (
      <Heading level={2} variant="h6" style={styles.text}>
        {title}
      </Heading>
    )}
    <Text style={styles.text}>{description}</Text>
    {children}
  </View>
);

const styles = StyleSheet.create({
  message: { flexGrow: 1, alignItems: "center", justifyContent: "center", gap: 12, padding: 24 },
  text: { textAlign: "center" },
});
