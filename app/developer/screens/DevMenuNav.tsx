/*
 * Lists the developer tools and moves between them. The current path decides which item is open
 * and which rows are selected, so no selection is stored here. A press goes through `open`, which
 * changes the path and then tells the parent.
 */
import { Fragment } from "react";
import { ScrollView, StyleSheet } from "react-native";
import { type AppTheme, useDimensions, useDynamicStyleSheet } from "../../components/theme";
import { isFlagEnabled } from "../../core/application/devFlags";
import { useHistory } from "../../router";
import { DEVELOPER_ROOT } from "../../router/paths";
import type { MenuItem } from "../menu";
import { DevMenuItem } from "./DevMenuItem";

interface Props {
  readonly items: readonly MenuItem[];
  readonly currentPath: string;
  readonly onChosen: () => void;
}

/** The list of tools. An item with others below it opens the first of them, and shows them while one is open. */
export const DevMenuNav = ({ items, currentPath, onChosen }: Props) => {
  const history = useHistory();
  const { isMobile } = useDimensions();
  const styles = useDynamicStyleSheet(sheet);
  // The move is handed to `unsaved.leave` as a callback, so both the push and `onChosen` wait
  // until it is called.
  const open = (path: string) =>
    history.unsaved.leave(() => {
      // Choosing the tool that is already open adds no second history entry, but `onChosen` still
      // runs, so that a phone goes back from the list to the tool.
      if (path !== currentPath) history.push(path);
      onChosen();
    });
  return (
    <ScrollView role="navigation" aria-label="Tools" style={isMobile ? styles.whole : styles.column}>
      {items
        .filter(({ requireDev }) => !requireDev || isFlagEnabled("DEVELOPER"))
        .map(({ path, text, children = [] }) => {
          const itemPath = `${DEVELOPER_ROOT}/${path}`;
          const childPath = (child: { readonly path: string }) => `${itemPath}/${child.path}`;
          // Compares by prefix, so an item also counts as open while the path is that of one of
          // its children.
          const isOpen = currentPath.startsWith(itemPath);
          return (
            <Fragment key={path}>
              <DevMenuItem
                text={text}
                isSelected={isOpen}
                onPress={() => open(children[0] ? childPath(children[0]) : itemPath)}
              />
              {isOpen &&
                children.map((child) => (
                  <DevMenuItem
                    key={child.path}
                    text={child.text}
                    isSelected={currentPath.startsWith(childPath(child))}
                    style={styles.child}
                    onPress={() => open(childPath(child))}
                  />
                ))}
            </Fragment>
          );
        })}
    </ScrollView>
  );
};

/**
 * On a phone the list fills the space; otherwise it is a column 200 wide that doesn't grow.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    whole: { flex: 1 },
    column: { flexGrow: 0, width: 200, borderRightWidth: 1, borderColor: colors.divider },
    child: { paddingLeft: 24 + 16 },
  });
