import { Fragment } from "react";
import { ScrollView, StyleSheet } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { Divider } from "../../../components";
import { isFlagEnabled } from "../../../core/application/devFlags";
import { useLiveQuery } from "../../../graphql/client";
import { LIST_MODULES } from "../../../listEngine/constants";
import { useHistory } from "../../../router";
import { selectSettings } from "../../../state/settings/companySettings";
import { ListCreator } from "../../components/columns/ListCreator";
import {
  NavigationCategory,
  ROOM_FOR_BUTTON,
  SectionHeader,
  SideColumn,
} from "../../components/columns/SideColumn";
import type { ListCategoryColumnQuery } from "./__generated__/ListCategoryColumnQuery.graphql";
import { getCustomCategories, getDefaultCategories, getHistoricalCategories } from "./categorySections";

const query = graphql`
  query ListCategoryColumnQuery(
    $folderFilter: ListFoldersFilter!
    $folderSortOrder: OrderListFoldersInput
    $mode: ModeInput!
  ) {
    listFolders(filter: $folderFilter, mode: $mode, sortOrder: $folderSortOrder) {
      id
      name
    }
  }
`;

const ROOT_FOLDERS = {
  folderFilter: { isActive: true, parentListFolderId: null },
  folderSortOrder: { orderBy: "name", orderDirection: "ASC" },
};

/** Everything that the columns of lists can show. */
export const ListCategoryColumn = () => {
  const history = useHistory();
  const { timezone } = useSelector(selectSettings);
  const hasFolders = isFlagEnabled("LIST_CUSTOM_CATEGORY");
  const { data } = useLiveQuery<ListCategoryColumnQuery>(query, ROOT_FOLDERS, { skip: !hasFolders });
  const sections = [
    getDefaultCategories(),
    ...(hasFolders ? [getCustomCategories(data?.listFolders ?? [])] : []),
    getHistoricalCategories(timezone),
  ];
  return (
    <SideColumn>
      <ScrollView contentContainerStyle={styles.content}>
        {sections.map(({ header, categories }) => (
          <Fragment key={header}>
            <Divider />
            <SectionHeader text={header} />
            {categories.map((category) => (
              <NavigationCategory
                key={category.key}
                text={category.title}
                onPress={() => history.push(category.route)}
              />
            ))}
          </Fragment>
        ))}
      </ScrollView>
      <ListCreator listModules={[LIST_MODULES.Lists]} />
    </SideColumn>
  );
};

const styles = StyleSheet.create({ content: { paddingBottom: ROOM_FOR_BUTTON } });
