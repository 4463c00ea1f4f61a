import { View } from "react-native";
import { Heading, IconButton, Text } from "../../../components";
import { useAppTheme, useDimensions } from "../../../components/theme";
import { t } from "../../../core/translator";
import { getHeaderColors, headerStyles } from "../headerSheet";
import { type EndedList, isListDone } from "../listTimes";
import { Attempts } from "./Attempts";
import { CompletionBanner, NoItemsBanner, SweptCountBanner } from "./banners";
import { ItemsBar, ItemsCount } from "./ItemsProgress";

interface HeaderList extends EndedList {
  readonly id: string;
  readonly lateCount?: number | null;
  readonly onTimeCount?: number | null;
  readonly versions?: readonly { readonly id: string }[] | null;
}

export interface HeaderProps {
  readonly listInstance: HeaderList;
  /** The list is completed or can only be read. */
  readonly completionMode: boolean;
  readonly isPastDue: boolean;
  readonly itemsCount: number;
  /** Absent where submitted items are in view anyway. */
  readonly sweptItemsCount?: number;
  readonly goToAttempt: (listInstanceId: string) => void;
}

interface Props extends HeaderProps {
  readonly title: string;
  /** The title in the reader's second language. */
  readonly altTitle?: string;
  /** Absent where the column of lists stands beside the open one. */
  readonly onClearSelectedListInstance?: () => void;
  readonly onShowMenu?: () => void;
}

/** Names the list and shows how much of it is done. Red when the list is late, white when it is completed. */
export const ListHeader = ({
  listInstance,
  title,
  altTitle,
  completionMode,
  isPastDue,
  itemsCount,
  sweptItemsCount,
  goToAttempt,
  onClearSelectedListInstance,
  onShowMenu,
}: Props) => {
  const { isMobile } = useDimensions();
  const { backgroundColor, color, captionColor } = getHeaderColors(useAppTheme(), {
    completionMode,
    isPastDue,
  });
  const complete = (listInstance.onTimeCount ?? 0) + (listInstance.lateCount ?? 0);
  const total = complete + (listInstance.incompleteCount ?? 0);
  const attempts = (
    <Attempts listInstanceId={listInstance.id} versions={listInstance.versions} onChange={goToAttempt} />
  );
  return (
    <View style={[headerStyles.header, { backgroundColor }]}>
      <View style={[headerStyles.line, !onClearSelectedListInstance && headerStyles.first]}>
        {onClearSelectedListInstance && (
          <IconButton
            iconName="arrow-left"
            color={color}
            accessibilityLabel={t("Back to all lists")}
            onPress={onClearSelectedListInstance}
          />
        )}
        <View style={headerStyles.titles}>
          <Heading takesFocus variant="h6" numberOfLines={3} style={{ color, outlineColor: color }}>
            {title}
          </Heading>
          {Boolean(altTitle?.trim()) && (
            <Text variant="body2" numberOfLines={1} style={{ color: captionColor }}>
              {altTitle}
            </Text>
          )}
          <CompletionBanner {...listInstance} color={captionColor} />
          <SweptCountBanner count={sweptItemsCount} color={captionColor} />
          {isMobile && <View style={headerStyles.attempts}>{attempts}</View>}
        </View>
        {!isMobile && attempts}
        <ItemsCount isDone={isListDone(listInstance)} complete={complete} total={total} color={color} />
        {onShowMenu && (
          <IconButton
            iconName="dots-vertical"
            color={color}
            accessibilityLabel={t("List options")}
            onPress={onShowMenu}
          />
        )}
      </View>
      <NoItemsBanner itemsCount={itemsCount} />
      <ItemsBar complete={complete} total={total} isDark={completionMode} />
    </View>
  );
};
