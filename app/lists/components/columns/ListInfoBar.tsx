import { StyleSheet } from "react-native";
import { AppBar } from "../../../components/AppBar";
import { useDimensions } from "../../../components/theme";
import { getModuleOriginPath } from "../../../items/navigation/paths";
import { useHistory, useLocation, useWayBack } from "../../../router";
import { LISTS_ROOT } from "../../../router/paths";
import { parseQuery } from "../../../router/queryString";
import { getListHeaderTitle } from "../categories";
import { ListsMenu } from "./ListsMenu";

interface Props {
  /** Without it the query names what the column shows. */
  readonly title?: string;
  readonly isInstanceSelected: boolean;
  readonly searchValue?: string;
  readonly onSearchChanged?: (text: string) => void;
  readonly closeSearch?: boolean;
}

/** Says what the column below it shows, and leads back to the categories. An open list has a phone to itself. */
export const ListInfoBar = ({ title, isInstanceSelected, ...search }: Props) => {
  const history = useHistory();
  const location = useLocation();
  const { isMobile } = useDimensions();
  const isHidden = isMobile && isInstanceSelected;
  const origin = getModuleOriginPath(location.pathname);
  const showCategories = () => history.goUp(`${origin}/main`);
  useWayBack(isHidden ? undefined : showCategories);
  // A search goes on when the open one is left.
  if (isHidden && !search.onSearchChanged) return null;
  const query = parseQuery(location.search);
  // A folder can be called "7".
  const named =
    query.title === undefined ? getListHeaderTitle(query.dateRange ?? query.mode) : String(query.title);
  return (
    <AppBar
      {...search}
      numberOfLines={1}
      title={title ?? named}
      onBackButtonPressed={showCategories}
      style={isHidden && styles.hidden}
    >
      {origin === LISTS_ROOT && <ListsMenu />}
    </AppBar>
  );
};

const styles = StyleSheet.create({ hidden: { display: "none" } });
