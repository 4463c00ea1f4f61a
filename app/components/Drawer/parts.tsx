import type { ComponentProps, ReactNode } from "react";
import { ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { BottomActionButton } from "../BottomActionButton";
import { Divider } from "../Divider";
import { Text } from "../Text";
import { useAppTheme } from "../theme";

interface SubHeaderProps {
  readonly text: string;
  readonly type?: "fullBleed" | "middle" | "inset";
}

/** Begins a part of the content with a line and a small title. */
export const SubHeader = ({ text, type = "fullBleed" }: SubHeaderProps) => {
  const { colors } = useAppTheme();
  return (
    <View style={margins[type]}>
      <Divider />
      <Text variant="caption" style={[styles.subHeader, paddings[type], { color: colors.textMuted }]}>
        {text}
      </Text>
    </View>
  );
};

interface ContentProps {
  readonly children: ReactNode;
  /** False for content that scrolls by itself. */
  readonly scrollEnabled?: boolean;
  readonly style?: StyleProp<ViewStyle>;
}

export const Content = ({ children, scrollEnabled = true, style }: ContentProps) => (
  <ScrollView
    scrollEnabled={scrollEnabled}
    keyboardShouldPersistTaps="handled"
    style={styles.fill}
    contentContainerStyle={[styles.content, style]}
  >
    {children}
  </ScrollView>
);

interface ContentSectionProps {
  readonly label: string;
  readonly children: ReactNode;
}

export const ContentSection = ({ label, children }: ContentSectionProps) => (
  <View role="group" aria-label={label} style={styles.section}>
    <Text variant="subtitle1" style={styles.label}>
      {label}
    </Text>
    {children}
  </View>
);

export const Footer = ({ children }: { readonly children: ReactNode }) => (
  <View style={styles.footer}>{children}</View>
);

interface FooterButtonProps extends Omit<ComponentProps<typeof BottomActionButton>, "buttonText"> {
  readonly text: string;
}

export const FooterButton = ({ text, ...rest }: FooterButtonProps) => (
  <BottomActionButton {...rest} buttonText={text} />
);

const margins = StyleSheet.create({
  fullBleed: {},
  middle: { marginHorizontal: 16 },
  inset: { marginLeft: 72 },
});
const paddings = StyleSheet.create({
  fullBleed: { paddingHorizontal: 16 },
  middle: {},
  inset: { paddingRight: 16 },
});

const styles = StyleSheet.create({
  subHeader: { paddingTop: 8, paddingBottom: 12 },
  fill: { flex: 1 },
  content: { flexGrow: 1, padding: 16, gap: 16 },
  section: { paddingVertical: 16 },
  label: { marginBottom: 8, marginLeft: 16 },
  footer: { padding: 16, gap: 8 },
});
