import type { ComponentProps, ReactNode } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useHistory, useLeaving, useWayBack } from "../router";
import { AppBar } from "./AppBar";
import type { IconName } from "./icon/Icon";
import { ROWS_COLUMN, useAppTheme } from "./theme";

interface Props {
  readonly title: string;
  /**
   * Where the page's arrow and the system's way back lead: a path, or a function that goes there. The first page of an
   * area has none.
   */
  readonly parent?: string | (() => void);
  /** What screen readers call that arrow. Translated. */
  readonly parentLabel?: string;
  /** In place of the back arrow, such as "close". */
  readonly parentIcon?: IconName;
  /** The bar offers a search when it is given. Also hears the empty text when the search is closed. */
  readonly onSearch?: (text: string) => void;
  /** For a search that begins with a text, or that something else closes. */
  readonly search?: Pick<
    ComponentProps<typeof AppBar>,
    "ref" | "searchValue" | "showSearchInit" | "closeSearch" | "onSearchEntered"
  >;
  /** Drawn at the right end of the page's bar. */
  readonly actions?: ReactNode;
  /** False while something in the page fills it and has a bar of its own, as an open list does on a phone. */
  readonly hasBar?: boolean;
  /** The system's way back goes through the page's own steps first, such as filters that stand in its route. */
  readonly hasSteps?: boolean;
  /**
   * Whether the page puts its content into a column that scrolls. False for lists or columns that scroll by themselves.
   */
  readonly scrolls?: boolean;
  readonly children: ReactNode;
}

/** The frame of a page. `useUnsaved` has it ask before somebody leaves it. */
export const Page = ({
  title,
  parent,
  onSearch,
  search,
  actions,
  hasBar = true,
  hasSteps = false,
  scrolls = true,
  children,
  ...look
}: Props) => {
  const history = useHistory();
  const { colors } = useAppTheme();
  const leave = useLeaving(typeof parent === "string" ? () => history.goUp(parent) : parent);
  useWayBack(hasBar && !hasSteps ? leave : undefined);
  return (
    <View style={styles.fill}>
      {hasBar && (
        <AppBar
          {...search}
          title={title}
          onBackButtonPressed={leave}
          backButton={{ accessibilityLabel: look.parentLabel, iconName: look.parentIcon }}
          onSearchChanged={onSearch}
        >
          {actions}
        </AppBar>
      )}
      {scrolls ? (
        <ScrollView>
          <View style={[styles.rows, { backgroundColor: colors.surface }]}>{children}</View>
        </ScrollView>
      ) : (
        children
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  fill: { flex: 1 },
  rows: ROWS_COLUMN,
});
