/*
 * Lays out one tab: a picture, the details and the buttons at the bottom. Side by side or stacked
 * is decided by the window's orientation, and a narrow portrait window drops the picture unless
 * the page asks to keep it. The buttons are built once and placed either below the scrolling part
 * or inside it, depending on the height.
 */
import type { ReactNode } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { Divider, Text, useAppTheme, useDimensions, useStylesheet } from "../../../components";
import { BottomActionButton } from "../../../components/BottomActionButton";
import { Touchable } from "../../../components/Touchable";
import { t } from "../../../core/translator";
import type { SupportArticleId } from "../../../help/articleIds";
import { useSupportArticles } from "../../../help/withSupportArticles";

interface Action {
  readonly text: string;
  /**
   * When false, the button stays in place but can't be pressed. To have no button at all, leave
   * out the action.
   */
  readonly isEnabled: boolean;
  readonly onPress: () => void;
}

interface Props {
  /** A picture beside the content, if there is room. */
  readonly picture: ReactNode;
  /** The picture can be pressed, so small windows show it too. */
  readonly keepsPicture?: boolean;
  readonly children: ReactNode;
  /** The help article about this page. */
  readonly articleId: SupportArticleId;
  readonly action?: Action;
}

/** A tab of one printer. */
export const TabPage = ({ picture, keepsPicture = false, children, articleId, action }: Props) => {
  const styles = useStylesheet(RESPONSIVE);
  const { colors } = useAppTheme();
  // In a low window, fixed buttons would leave no room for the content.
  const isLow = useDimensions().height < 500;
  // At a height of 499 these scroll with the content; from 500 on they stay fixed below it.
  const buttons = (
    <>
      <TroubleshootingButton id={articleId} />
      {action && (
        <BottomActionButton buttonText={action.text} disabled={!action.isEnabled} onPress={action.onPress} />
      )}
    </>
  );
  return (
    <View style={fixed.fill}>
      <ScrollView contentContainerStyle={fixed.page}>
        <View style={[fixed.page, styles.page]}>
          <View style={[fixed.aside, styles.aside, keepsPicture && fixed.kept]}>{picture}</View>
          <View
            style={[
              fixed.details,
              styles.details,
              keepsPicture && fixed.kept,
              { borderColor: colors.divider },
            ]}
          >
            {children}
          </View>
        </View>
        {isLow && buttons}
      </ScrollView>
      {!isLow && buttons}
    </View>
  );
};

/**
 * Brings its own divider, so that no stray line is left when there is no article.
 */
const TroubleshootingButton = ({ id }: { readonly id: SupportArticleId }) => {
  const { colors } = useAppTheme();
  // The lookup may have no entry for the id, and then the page goes without the button.
  const article = useSupportArticles(id)[id];
  if (!article) return null;
  return (
    <>
      <Divider />
      <Touchable onPress={article.open} style={fixed.help}>
        <Text variant="subtitle1" style={{ color: colors.textMuted }}>
          {t("Troubleshooting")}
        </Text>
      </Touchable>
    </>
  );
};

/**
 * A portrait window 400 wide fits both portrait rules, so the picture is hidden. In landscape the
 * two columns share the width equally, with a line between them.
 */
const RESPONSIVE = [
  {
    query: { orientation: "landscape" },
    style: { page: { flexDirection: "row" }, aside: { flex: 1 }, details: { flex: 1, borderLeftWidth: 1 } },
  },
  { query: { orientation: "portrait" }, style: { aside: { marginTop: 24 } } },
  { query: { orientation: "portrait", maxWidth: 500 }, style: { aside: { display: "none" } } },
] as const;

/**
 * The order in the style arrays matters: kept comes after the responsive styles, so its display of
 * flex undoes their none. The page style grows but doesn't shrink to fit, so short content fills
 * the height and can be centred, while long content scrolls.
 */
const fixed = StyleSheet.create({
  fill: { flex: 1 },
  page: { flexGrow: 1 },
  aside: { alignItems: "center", justifyContent: "center", padding: 16 },
  // Keeps the short column in sight beside a long one.
  kept: { display: "flex", justifyContent: "flex-start" },
  details: { alignItems: "center", justifyContent: "center", gap: 16, padding: 16 },
  help: { alignItems: "center", justifyContent: "center", minHeight: 48 },
});
