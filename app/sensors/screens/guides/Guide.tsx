/*
 * Lays out a help page: a scrolling column with the title, the subtitle and the caller's children,
 * and below it a button that stays in view. The callback of the button is also handed to
 * useWayBack, so the caller gives one destination for both.
 */
import type { ReactNode } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { type AppTheme, Heading, useDynamicStyleSheet } from "../../../components";
import { BottomActionButton } from "../../../components/BottomActionButton";
import { t } from "../../../core/translator";
import { useWayBack } from "../../../router";

interface Props {
  readonly title: string;
  readonly subtitle: string;
  /** Called by the button at the end. */
  readonly onDone: () => void;
  readonly children: ReactNode;
}

/** A page of help with one button at its end. */
export const Guide = ({ title, subtitle, onDone, children }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  useWayBack(onDone);
  return (
    <View style={styles.page}>
      <ScrollView style={styles.fill} contentContainerStyle={styles.content}>
        <Heading variant="h4" style={styles.title}>
          {title}
        </Heading>
        <Heading variant="h6">{subtitle}</Heading>
        {children}
      </ScrollView>
      <BottomActionButton buttonText={t("Done")} onPress={onDone} />
    </View>
  );
};

/**
 * The column is centred and at most 800 wide, including the padding of 32 on each side, so its
 * text gets 736 at most.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    page: { flex: 1, backgroundColor: colors.background },
    fill: { flex: 1 },
    content: { width: "100%", maxWidth: 800, alignSelf: "center", padding: 32, gap: 24 },
    title: { color: colors.primary },
  });
