/*
 * Shows a question and its full answer in a drawer as wide as the window, for reading only. The
 * texts come in as props, and closing returns no result.
 */
import { StyleSheet } from "react-native";
import { Button, Divider, type PopupProps, Text } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { type AppTheme, layoutMetrics, useDimensions, useDynamicStyleSheet } from "../../../components/theme";
import { t } from "../../../core/translator";

interface Props extends PopupProps {
  readonly prompt: string;
  readonly text: string;
}

/**
 * Limits the column and is also the window width from which it gets more room above. A window of
 * 600 shows a centred column of 512 with 36 on top; one of 400 uses its full width with 16.
 */
const WIDEST_TEXT = 512;

/** Shows a long answer below its question. */
export const OpenEndedResponseDrawer = ({ prompt, text, open, cancel, requestClose }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const { width } = useDimensions();
  return (
    <Drawer visible={open} onClose={cancel} width={width}>
      <Drawer.Header
        title={t("Free Response")}
        onClose={requestClose}
        rightItem={
          <Button asLink onPress={requestClose}>
            {t("Done")}
          </Button>
        }
      />
      <Divider />
      <Drawer.Content style={[styles.column, width >= WIDEST_TEXT && styles.spaced]}>
        <Text style={styles.prompt}>{prompt}</Text>
        <Text style={styles.answer}>{text}</Text>
      </Drawer.Content>
    </Drawer>
  );
};

/**
 * `spaced` comes after `column` in the style list and changes only the top padding; the other
 * sides keep 16.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    column: { width: "100%", maxWidth: WIDEST_TEXT, alignSelf: "center", gap: 16, padding: 16 },
    spaced: { paddingTop: 36 },
    prompt: {
      padding: 16,
      borderWidth: 1,
      borderColor: colors.blue200,
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: colors.blueA1,
    },
    answer: { paddingHorizontal: 16 },
  });
