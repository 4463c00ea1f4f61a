import {
  Children,
  type ComponentProps,
  type ReactNode,
  type Ref,
  useEffect,
  useEffectEvent,
  useId,
  useImperativeHandle,
  useRef,
  useState,
} from "react";
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { t } from "../../core/translator";
import { APP_BAR_HEIGHT, ICON_BUTTON_SPACING, PADDING_SIDES } from "../barMetrics";
import { focusById } from "../focus";
import { IconButton } from "../IconButton";
import { SearchInput } from "../SearchInput";
import { Spacer } from "../Spacer";
import { Heading, Text } from "../Text";
import { type AppTheme, layoutMetrics, useDimensions, useDynamicStyleSheet } from "../theme";
import { BackButton } from "./BackButton";

export interface AppBarRef {
  toggleSearchBar(): void;
  /** Closes the search without calling `onSearchChanged`. */
  closeSearch(): void;
}

interface Props {
  readonly ref?: Ref<AppBarRef>;
  /** Translated. */
  readonly title?: string;
  readonly isBeta?: boolean;
  /** Called by a press on the back button or the title. */
  readonly onBackButtonPressed?: () => void;
  /** The back button's name for screen readers, translated, and its icon, if it isn't an arrow. */
  readonly backButton?: Omit<ComponentProps<typeof BackButton>, "onPress">;
  /** The bar offers search when it is given. Also hears the empty text when the search is cleared. */
  readonly onSearchChanged?: (text: string) => void;
  /** The text of the search field. Without it the field keeps its own. */
  readonly searchValue?: string;
  /** Called each time the search opens. */
  readonly onSearchEntered?: () => void;
  /** The arrow of the open search leaves the screen, not the search. */
  readonly backOnSearch?: boolean;
  /** Opens the search at first. */
  readonly showSearchInit?: boolean;
  /** The search cannot stay open while it is true. */
  readonly closeSearch?: boolean;
  /** Room before each action. By default it is less on phones. */
  readonly spacing?: number;
  readonly style?: StyleProp<ViewStyle>;
  /** Actions at the right end. */
  readonly children?: ReactNode;
}

/** The title bar of a screen: a way back, a search that opens inside the bar, and actions. */
export const AppBar = ({
  ref,
  title,
  isBeta = false,
  onBackButtonPressed,
  backButton,
  onSearchChanged,
  searchValue,
  onSearchEntered,
  backOnSearch,
  showSearchInit = false,
  closeSearch = false,
  spacing,
  style,
  children,
}: Props) => {
  const { isMobile } = useDimensions();
  const styles = useDynamicStyleSheet(sheet);
  const [searchBarExpanded, setSearchBarExpanded] = useState(showSearchInit);
  if (closeSearch && searchBarExpanded) setSearchBarExpanded(false);

  const toggleSearchBar = () => {
    if (!searchBarExpanded) onSearchEntered?.();
    setSearchBarExpanded(!searchBarExpanded);
  };
  useImperativeHandle(ref, () => ({ toggleSearchBar, closeSearch: () => setSearchBarExpanded(false) }));
  const tellOpened = useEffectEvent(() => onSearchEntered?.());
  useEffect(() => {
    if (showSearchInit) tellOpened();
    // Only the first `showSearchInit` counts.
    // oxlint-disable-next-line react/exhaustive-deps
  }, []);

  const isSearching = searchBarExpanded && onSearchChanged !== undefined;
  const searchButtonId = useId();
  const wasLeft = useRef(false);
  const leaveSearch = () => {
    if (backOnSearch) return onBackButtonPressed?.();
    wasLeft.current = true;
    onSearchChanged?.("");
    toggleSearchBar();
  };
  useEffect(() => {
    if (!isSearching && wasLeft.current) focusById(searchButtonId);
    wasLeft.current = false;
  }, [isSearching, searchButtonId]);
  const gap = spacing ?? (isMobile ? 0 : ICON_BUTTON_SPACING);
  return (
    <View
      style={[
        styles.bar,
        (isSearching || onBackButtonPressed) && styles.withBack,
        isSearching && styles.searching,
        style,
      ]}
    >
      {!isSearching && (title !== undefined || onBackButtonPressed) && (
        <Header {...{ title, isBeta, onBackButtonPressed, backButton }} />
      )}
      {!isSearching && <Spacer type="horizontal" size={0} style={layout.push} />}
      {isSearching && (
        <>
          <BackButton onPress={leaveSearch} />
          <SearchInput
            takesFocus
            placeholder={t("Search...")}
            value={searchValue}
            onChangeText={onSearchChanged}
            onEscape={leaveSearch}
          />
        </>
      )}
      {onSearchChanged && !isSearching && (
        <IconButton
          id={searchButtonId}
          iconName="magnify"
          accessibilityLabel={t("Search")}
          onPress={toggleSearchBar}
        />
      )}
      {!(isSearching && isMobile) &&
        Children.toArray(children).map((child, index) => (
          <View key={index} style={[layout.actions, { gap, paddingLeft: gap }]}>
            {child}
          </View>
        ))}
    </View>
  );
};

AppBar.ActionButton = IconButton;

/** Gives a bar the height of a sub-information bar. */
export const subInfoBarStyle = { height: layoutMetrics.subInfoBarHeight } as const;

const Header = ({
  title,
  isBeta,
  onBackButtonPressed,
  backButton,
}: Pick<Props, "title" | "isBeta" | "onBackButtonPressed" | "backButton">) => {
  const styles = useDynamicStyleSheet(sheet);
  const text = title !== undefined && (
    <View style={layout.title}>
      <Heading variant="h6" numberOfLines={2} style={layout.text}>
        {title}
      </Heading>
      {isBeta && (
        <Text variant="caption" style={styles.beta}>
          beta
        </Text>
      )}
    </View>
  );
  if (!onBackButtonPressed) return <View style={layout.header}>{text}</View>;
  return (
    <>
      <BackButton {...backButton} onPress={onBackButtonPressed} />
      {/* The back button beside it does the same for the keyboard. */}
      <Pressable tabIndex={-1} onPress={onBackButtonPressed} style={layout.header}>
        {text}
      </Pressable>
    </>
  );
};

const layout = StyleSheet.create({
  push: { marginRight: "auto" },
  // One child can bring several actions.
  actions: { flexDirection: "row", alignItems: "center" },
  // As wide as the longest word at least. Actions that have no room beside it stand below.
  header: { flex: 1, minWidth: "auto", maxWidth: "100%", alignSelf: "stretch", justifyContent: "center" },
  title: { flexDirection: "row", alignItems: "center", gap: 8 },
  text: { flexShrink: 1 },
});

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    bar: {
      width: "100%",
      // Higher where the device's texts are large.
      minHeight: APP_BAR_HEIGHT,
      flexDirection: "row",
      // In a magnified page the actions have a line of their own.
      flexWrap: "wrap",
      alignContent: "stretch",
      alignItems: "center",
      justifyContent: "flex-end",
      paddingHorizontal: PADDING_SIDES,
      borderBottomWidth: 1,
      borderBottomColor: colors.gray300,
      backgroundColor: colors.background,
    },
    searching: { backgroundColor: colors.gray100 },
    withBack: { paddingLeft: 4 },
    beta: { color: colors.error },
  });
