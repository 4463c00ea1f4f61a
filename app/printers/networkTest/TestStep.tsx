/*
 * Lays out one step of the test: a row with a single control at the top, and below it a scrolling
 * page with the title, the description and whatever the step adds. The texts form a status region,
 * so a screen reader can announce them when they change.
 */
import type { ReactNode } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { Heading, IconButton, Text } from "../../components";
import { t } from "../../core/translator";
import { useHistory } from "../../router";

interface Props {
  /** Without it the control at the top leads one step back. */
  readonly onClose?: () => void;
  readonly title: string;
  readonly description?: string;
  readonly children?: ReactNode;
}

/** One screen of the test. */
export const TestStep = ({ onClose, title, description, children }: Props) => {
  const history = useHistory();
  return (
    <View style={styles.fill}>
      <View style={styles.controls}>
        {onClose ? (
          <IconButton iconName="close" accessibilityLabel={t("Close")} onPress={onClose} />
        ) : (
          <IconButton iconName="arrow-left" accessibilityLabel={t("Back")} onPress={history.goBack} />
        )}
      </View>
      <ScrollView contentContainerStyle={styles.page}>
        <View role="status" style={styles.texts}>
          <Heading variant="h5" style={styles.centred}>
            {title}
          </Heading>
          {description && <Text style={styles.centred}>{description}</Text>}
        </View>
        {children}
      </ScrollView>
    </View>
  );
};

/**
 * In page, flexGrow with justifyContent centres short content and still lets long content scroll.
 * Its larger bottom padding makes up for most of the row above: with 16 on top and 56 below,
 * content sits 8 under the middle of the view instead of 28.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  controls: { minHeight: 56, flexDirection: "row", paddingHorizontal: 8 },
  page: {
    width: "100%",
    maxWidth: 332,
    flexGrow: 1,
    alignSelf: "center",
    justifyContent: "center",
    gap: 32,
    padding: 16,
    paddingBottom: 56,
  },
  texts: { gap: 24 },
  centred: { textAlign: "center" },
});
