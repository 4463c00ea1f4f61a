/*
 * Lays out one step of the wizard: a drawing with the button for leaving on top of it, and a
 * scrolling side with the question, notes and answers. isFirstStep switches the drawing, the
 * button's icon and label, and whether the answers flow as cards or stack as rows. The frame holds
 * no state of its own; what leaving means is up to onLeave.
 */
import type { ReactNode } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import {
  type AppTheme,
  Heading,
  IconButton,
  Text,
  useDimensions,
  useDynamicStyleSheet,
} from "../../../components";
import { t } from "../../../core/translator";
import { UnitDrawing } from "../../components/UnitDrawing";

interface Props {
  readonly title: string;
  readonly subtitle?: string;
  readonly warning?: string;
  /** The first step's way out leaves the wizard; that of the second leads back to the first. */
  readonly isFirstStep: boolean;
  readonly onLeave: () => void;
  readonly children: ReactNode;
}

/** A question with its answers: beside a picture where there is room, else below it. */
export const WizardFrame = ({ title, subtitle, warning, isFirstStep, onLeave, children }: Props) => {
  const { orientation, isSmallDevice } = useDimensions();
  const styles = useDynamicStyleSheet(sheet, { isLandscape: orientation === "landscape" });
  // The button's key changes with the step, so React mounts a new button instead of relabelling
  // the one that was just pressed.
  return (
    <View style={styles.page}>
      <View style={styles.picture}>
        <UnitDrawing unit={isFirstStep ? "freezer" : "rack"} />
        <IconButton
          key={isFirstStep ? "close" : "back"}
          iconName={isFirstStep ? "close" : "arrow-left"}
          accessibilityLabel={isFirstStep ? t("Close") : t("Go back")}
          onPress={onLeave}
          style={styles.leave}
        />
      </View>
      <ScrollView style={styles.side} contentContainerStyle={styles.content}>
        <Heading variant={isSmallDevice ? "h6" : "h4"} style={styles.centred}>
          {title}
        </Heading>
        {subtitle && (
          <Text variant="h6" style={styles.centred}>
            {subtitle}
          </Text>
        )}
        {warning && (
          <Text variant="subtitle1" style={styles.centred}>
            {!isSmallDevice && <Text style={styles.warning}>{t("Warning:")} </Text>}
            {warning}
          </Text>
        )}
        <View style={isFirstStep ? styles.cards : styles.rows}>{children}</View>
      </ScrollView>
    </View>
  );
};

/**
 * Upright, the picture and the side share the height as 0.6 to 1: of 800, the picture gets 300 and
 * the side 500. On a low screen the minimum of 160 takes over. In landscape both get half the
 * width. The content's flexGrow makes it at least as tall as the scroll view, without which
 * justifyContent would have no spare room for centring.
 */
const sheet = ({ colors }: AppTheme, { isLandscape }: { readonly isLandscape: boolean }) =>
  StyleSheet.create({
    page: { flex: 1, flexDirection: isLandscape ? "row" : "column", backgroundColor: colors.background },
    picture: { flex: isLandscape ? 1 : 0.6, minHeight: 160 },
    leave: { position: "absolute", top: 8, left: 8 },
    side: { flex: 1 },
    content: { flexGrow: 1, justifyContent: isLandscape ? "center" : undefined, padding: 16, gap: 12 },
    centred: { textAlign: "center", alignSelf: "center", maxWidth: 440 },
    warning: { color: colors.error },
    cards: { flexDirection: "row", flexWrap: "wrap", justifyContent: "center", gap: 16, paddingVertical: 16 },
    rows: { width: "100%", maxWidth: 460, alignSelf: "center", gap: 16, paddingVertical: 16 },
  });
