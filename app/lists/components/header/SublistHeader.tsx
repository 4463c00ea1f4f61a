import { Pressable, StyleSheet, View } from "react-native";
import { Heading, Icon, type IconName, Text, Touchable } from "../../../components";
import { layoutMetrics, useAppTheme } from "../../../components/theme";
import { t } from "../../../core/translator";
import { getHeaderColors, headerStyles } from "../headerSheet";
import { Attempts } from "./Attempts";
import { CorrectiveActionRequirement, NoItemsBanner, SweptCountBanner } from "./banners";
import type { HeaderProps } from "./ListHeader";

interface Props extends HeaderProps {
  /** Icon of the item that the sub-list belongs to. */
  readonly icon?: IconName;
  readonly text: string;
  readonly altText?: string;
  readonly correctiveActionIsRequired?: boolean | null;
  readonly isMobile: boolean;
  readonly backToSource: () => void;
}

/** The header of a list inside another one: names the item that it belongs to, and leads back there. */
export const SublistHeader = ({
  listInstance,
  icon,
  text,
  altText,
  correctiveActionIsRequired,
  completionMode,
  isPastDue,
  isMobile,
  itemsCount,
  sweptItemsCount,
  goToAttempt,
  backToSource,
}: Props) => {
  const { backgroundColor, color, captionColor } = getHeaderColors(useAppTheme(), {
    isSublist: true,
    completionMode,
    isPastDue,
  });
  return (
    <View style={[headerStyles.header, { backgroundColor }]}>
      <View style={headerStyles.line}>
        <Touchable
          aria-label={t("Back from %{title}", { title: text })}
          onPress={backToSource}
          style={styles.back}
        >
          <Icon name="chevron-left" size={42} color={color} />
        </Touchable>
        {/* Not reached by Tab, since the button beside it does the same. */}
        <Pressable tabIndex={-1} onPress={backToSource} style={styles.source}>
          {icon && <Icon name={icon} size={25} color={color} />}
          <View style={headerStyles.titles}>
            <Heading takesFocus variant="h6" numberOfLines={2} style={{ color, outlineColor: color }}>
              {text}
            </Heading>
            {Boolean(altText?.trim()) && (
              <Text variant="body2" numberOfLines={1} style={{ color: captionColor }}>
                {altText}
              </Text>
            )}
            <SweptCountBanner count={sweptItemsCount} color={captionColor} />
          </View>
        </Pressable>
        <View style={styles.end}>
          <Attempts
            listInstanceId={listInstance.id}
            versions={listInstance.versions}
            onChange={goToAttempt}
          />
          <CorrectiveActionRequirement
            isRequired={correctiveActionIsRequired}
            isMobile={isMobile}
            color={color}
          />
        </View>
      </View>
      <NoItemsBanner itemsCount={itemsCount} />
    </View>
  );
};

const styles = StyleSheet.create({
  back: {
    minWidth: layoutMetrics.touchTarget,
    minHeight: layoutMetrics.mainTarget,
    alignItems: "center",
    justifyContent: "center",
  },
  source: {
    flex: 1,
    minWidth: 0,
    minHeight: layoutMetrics.mainTarget,
    flexDirection: "row",
    alignItems: "center",
    gap: 8,
  },
  end: { alignItems: "flex-end", gap: 4, paddingVertical: 4 },
});
