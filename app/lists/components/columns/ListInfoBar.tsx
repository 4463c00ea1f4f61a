import type { ComponentProps } from "react";
import { StyleSheet } from "react-native";
import { AppBar } from "../../../components/AppBar";
import { useDimensions } from "../../../components/theme";
import { getModuleOriginPath } from "../../../items/navigation/paths";
import { useHistory, useLocation, useWayBack } from "../../../router";
import { LISTS_ROOT } from "../../../router/paths";
import { parseQuery } from "../../../router/queryString";
import { getListHeaderTitle } from "../categories";
import { ListsMenu } from "./ListsMenu";

interface Props extends Pick<
  ComponentProps<typeof AppBar>,
  "ref" | "searchValue" | "onSearchChanged" | "closeSearch"
> {
  /** By default the title follows from the query of the route. */
  readonly title?: string;
  readonly isInstanceSelected: boolean;
}

/** Names the lists in the column below, and leads back to the categories. On a phone it gives way to an open list. */
export const ListInfoBar = ({ title, isInstanceSelected, ...search }: Props) => {
  const history = useHistory();
  const location = useLocation();
  const { isMobile } = useDimensions();
  const isHidden = isMobile && isInstanceSelected;
  const origin = getModuleOriginPath(location.pathname);
  const showCategories = () => history.goUp(`${origin}/main`);
  useWayBack(isHidden ? undefined : showCategories);
  // Stays mounted, though hidden, while somebody searches, so that the search is still there when they come back.
  if (isHidden && !search.onSearchChanged) return null;
  const query = parseQuery(location.search);
  // As text, because a folder called "7" comes out of the query as a number.
  const named =
    query.title === undefined ? getListHeaderTitle(query.dateRange ?? query.mode) : String(query.title);
  return (
    <AppBar
      {...search}
      title={title ?? named}
      onBackButtonPressed={showCategories}
      style={isHidden && styles.hidden}
    >
      {origin === LISTS_ROOT && <ListsMenu />}
    </AppBar>
  );
};

const styles = StyleSheet.create({ hidden: { display: "none" } });
