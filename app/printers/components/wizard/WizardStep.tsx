/*
 * Draws the frame of a wizard step: a bar with the close or back button and help, the scrolling
 * content under its title, and the buttons. The footer lies outside the scrolling part, so it
 * stays in view however long the content is. Closing goes through useLeaving with the wizard's own
 * close function, while going back only moves in the history.
 */
import type { ReactNode } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { Heading, IconButton, Text } from "../../../components";
import { t } from "../../../core/translator";
import { useSupportArticles } from "../../../help/withSupportArticles";
import { useHistory, useLeaving } from "../../../router";
import { usePrinterSetupWizard } from "./PrinterSetupContext";

interface Props {
  /** Whether the button at the left closes the wizard or goes back. */
  readonly left: "close" | "back";
  readonly title: string;
  readonly description?: string;
  readonly children: ReactNode;
  /** The buttons. */
  readonly footer?: ReactNode;
}

export const WizardStep = ({ left, title, description, children, footer }: Props) => {
  const history = useHistory();
  const leave = useLeaving(usePrinterSetupWizard().close);
  const { ADD_PRINTER_WORKFLOW: article } = useSupportArticles("ADD_PRINTER_WORKFLOW");
  return (
    <View style={styles.fill}>
      <View style={styles.controls}>
        {left === "close" ? (
          <IconButton iconName="close" accessibilityLabel={t("Close")} onPress={leave} />
        ) : (
          <IconButton iconName="arrow-left" accessibilityLabel={t("Back")} onPress={history.goBack} />
        )}
        {article && (
          <IconButton iconName="help-circle-outline" accessibilityLabel={t("Help")} onPress={article.open} />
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
      {footer && <View style={styles.footer}>{footer}</View>}
    </View>
  );
};

/**
 * Shared by the page and the footer so that both keep the same column: on a screen 400 wide it
 * fills the width, on one 1000 wide it takes 560 in the middle.
 */
const COLUMN = { width: "100%", maxWidth: 560, alignSelf: "center" } as const;

const styles = StyleSheet.create({
  fill: { flex: 1 },
  controls: { minHeight: 56, flexDirection: "row", justifyContent: "space-between", paddingHorizontal: 8 },
  page: { ...COLUMN, flexGrow: 1, gap: 24, padding: 16 },
  texts: { gap: 8 },
  centred: { textAlign: "center" },
  footer: { ...COLUMN, gap: 8, padding: 16 },
});
