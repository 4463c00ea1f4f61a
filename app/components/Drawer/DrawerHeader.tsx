import { type ReactNode, useEffect, useId, useRef, useState } from "react";
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from "react-native";
import { t } from "../../core/translator";
import { useLeaving } from "../../router";
import { focusById } from "../focus";
import { IconButton } from "../IconButton";
import { DialogTitle } from "../portal/Layer";
import { SearchInput } from "../SearchInput";
import { getForegroundColor, useAppTheme } from "../theme";

interface Props {
  readonly title?: string;
  readonly onClose?: () => void;
  readonly closeIcon?: "arrow-left" | "close";
  readonly closeIconAccessibilityLabel?: string;
  /** Drawn at the right end, such as a text button, an icon or a menu. */
  readonly rightItem?: ReactNode;
  readonly searchable?: boolean;
  /** The text of the search field. Without it the field keeps its own. */
  readonly searchValue?: string;
  readonly onSearchChange?: (text: string) => void;
  readonly openSearchInitially?: boolean;
  readonly disableSearchAutoFocus?: boolean;
  /** The background. Texts and icons take a colour that is readable on it. */
  readonly headerColor?: string;
  readonly containerStyle?: StyleProp<ViewStyle>;
  readonly titleStyle?: StyleProp<TextStyle>;
  /** The title is cut off after so many lines. */
  readonly titleLines?: number;
  /** Begins the test ids of the close control and the title. */
  readonly testID?: string;
}

/** The title row of a drawer. A search field takes the place of the title while it is open. */
export const DrawerHeader = ({
  title = "",
  onClose,
  closeIcon = "close",
  closeIconAccessibilityLabel = closeIcon === "close" ? t("Close") : t("Go back"),
  rightItem,
  searchable = false,
  searchValue,
  onSearchChange,
  openSearchInitially = false,
  disableSearchAutoFocus = false,
  headerColor,
  containerStyle,
  titleStyle,
  titleLines = 2,
  testID,
}: Props) => {
  const { colors } = useAppTheme();
  const leave = useLeaving(onClose);
  const [isSearchOpen, setIsSearchOpen] = useState(openSearchInitially);
  const isSearching = searchable && isSearchOpen;
  const searchButtonId = useId();
  const wasSearching = useRef(isSearching);
  useEffect(() => {
    if (wasSearching.current && !isSearching) focusById(searchButtonId);
    wasSearching.current = isSearching;
  }, [isSearching, searchButtonId]);
  const color = headerColor ? getForegroundColor(headerColor) : colors.text;
  return (
    <View style={[styles.row, { backgroundColor: headerColor }, containerStyle]}>
      {leave && (
        <IconButton
          iconName={closeIcon}
          color={color}
          accessibilityLabel={closeIconAccessibilityLabel}
          testID={testID && `${testID}-icon-button`}
          onPress={leave}
        />
      )}
      {title === "" ? (
        !isSearching && <View style={styles.title} />
      ) : (
        // The title is only hidden during a search, since it names the drawer for screen readers.
        <View style={[styles.title, isSearching && styles.hidden]}>
          <DialogTitle
            testID={testID && `${testID}-title`}
            numberOfLines={titleLines}
            style={[{ color }, titleStyle]}
          >
            {title}
          </DialogTitle>
        </View>
      )}
      {isSearching && (
        <SearchInput
          takesFocus={!disableSearchAutoFocus}
          value={searchValue}
          onChangeText={onSearchChange}
          onClose={() => setIsSearchOpen(false)}
        />
      )}
      {searchable && !isSearching && (
        <IconButton
          id={searchButtonId}
          iconName="magnify"
          color={color}
          accessibilityLabel={t("Search")}
          onPress={() => setIsSearchOpen(true)}
        />
      )}
      {rightItem}
    </View>
  );
};

/** The row of a drawer that leads back to the one before it. */
export const BackButton = (props: Pick<Props, "title" | "onClose" | "rightItem" | "testID">) => (
  <DrawerHeader {...props} closeIcon="arrow-left" closeIconAccessibilityLabel={t("Back Button")} />
);

const styles = StyleSheet.create({
  row: {
    minHeight: 64,
    flexDirection: "row",
    // In a magnified page what stands at the end goes below the title.
    flexWrap: "wrap",
    alignContent: "stretch",
    alignItems: "center",
    justifyContent: "flex-end",
    columnGap: 8,
    paddingHorizontal: 8,
  },
  title: { flex: 1, minWidth: 72, paddingLeft: 8 },
  hidden: { display: "none" },
});
