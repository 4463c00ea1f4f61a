/*
 * Draws a tappable card for a saved report: a coloured band with an icon, then the report's name
 * and, for the completion types, its dates. The type picks an entry of a table, which decides the
 * icon, the colors and whether dates matter. Colors are functions of the theme, so they are worked
 * out at each render. A report that needs dates but has no valid ones gets a disabled card with a
 * notice instead.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, type IconName, Text } from "../../components";
import { type AppTheme, useAppTheme, useDynamicStyleSheet } from "../../components/theme";
import { t } from "../../core/translator";
import { REPORT_TYPES } from "../constants";
import { type FilterFields, getFilterDateText } from "../savedFilter";

export interface SavedReport {
  readonly id: string;
  readonly name: string;
  readonly reportType?: string | null;
  readonly fields?: FilterFields;
  /** Called instead of opening the page of the report. */
  readonly onPress?: () => void;
}

interface CardStyle {
  readonly icon: IconName;
  /** Colors of the band's gradient, from left to right. */
  readonly getColors: (colors: AppTheme["colors"]) => readonly [string, string];
  /**
   * False leaves out the line of dates and with it the check for valid dates, so such a card is
   * not disabled.
   */
  readonly hasDates: boolean;
}

const COMPLETION: CardStyle = {
  icon: "chart-donut",
  getColors: ({ blue500 }) => [blue500, "#5CA0D4"],
  hasDates: true,
};
const STYLES: Readonly<Record<string, CardStyle>> = {
  [REPORT_TYPES.COMPLETION]: COMPLETION,
  [REPORT_TYPES.LIST_COMPLETION]: COMPLETION,
  [REPORT_TYPES.POINTS_REPORT]: {
    icon: "trophy",
    // The same color at both ends gives a plain band, while the band's style keeps one shape for
    // all types.
    getColors: ({ green500 }) => [green500, green500],
    hasDates: false,
  },
  [REPORT_TYPES.SANITIZATION]: {
    icon: "spray-bottle",
    getColors: ({ green500, green400 }) => [green500, green400],
    hasDates: false,
  },
};

interface Props {
  readonly report: SavedReport;
  /**
   * The card calls this one and does not look at the report's own onPress, so whoever renders the
   * card has to choose between them.
   */
  readonly onPress: () => void;
}

/** Shows nothing for a type of report that this version does not know. */
export const SavedFilterCard = ({ report, onPress }: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const look = STYLES[report.reportType ?? ""];
  if (!look) return null;
  // Null means that dates do not apply to this type, an empty text that they are missing or not
  // understood. Only the latter disables the card.
  const dates = look.hasDates ? getFilterDateText(report) : null;
  const isInvalid = dates === "";
  // The left color is also the band's plain background, which shows wherever the gradient is not
  // drawn.
  const [from, to] = look.getColors(colors);
  return (
    <Pressable
      role="button"
      disabled={isInvalid}
      onPress={onPress}
      style={({ pressed }) => [styles.card, isInvalid && styles.invalid, pressed && styles.pressed]}
    >
      <View
        style={[
          styles.band,
          { backgroundColor: from, backgroundImage: `linear-gradient(to right, ${from}, ${to})` },
        ]}
      >
        <Icon name={look.icon} size={64} color={colors.white1} />
      </View>
      <View style={styles.texts}>
        <Text variant="subtitle1" numberOfLines={1}>
          {report.name}
        </Text>
        {dates !== null && (
          <Text variant="body2" numberOfLines={1}>
            {isInvalid ? t("Invalid Filter") : dates}
          </Text>
        )}
      </View>
    </Pressable>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    card: {
      flexGrow: 1,
      margin: 8,
      borderWidth: 1,
      borderColor: colors.divider,
      borderRadius: 8,
      overflow: "hidden",
      backgroundColor: colors.surface,
    },
    pressed: { opacity: 0.7 },
    invalid: { opacity: 0.62 },
    band: { height: 140, alignItems: "center", justifyContent: "center" },
    texts: { padding: 16 },
  });
