/*
 * Builds the column from which a category of lists is chosen: the default ones, the company's
 * folders if their flag is on, and the history. The sections come from the functions in
 * categorySections, and only the folders need a query. The history is given the timezone of the
 * settings, from which its day limits are computed.
 */
import { ScrollView } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { SideColumn } from "../../../components/SideColumn";
import { isFlagEnabled } from "../../../core/application/devFlags";
import { t } from "../../../core/translator";
import { QueryState, useLiveQuery } from "../../../graphql/client";
import { LIST_MODULES } from "../../../listEngine/constants";
import { selectSettings } from "../../../state/settings/companySettings";
import { ListCreator } from "../../components/columns/ListCreator";
import { Section } from "../../components/columns/Section";
import type { ListCategoryColumnQuery } from "./__generated__/ListCategoryColumnQuery.graphql";
import { getCustomCategories, getDefaultCategories, getHistoricalCategories } from "./categorySections";

const foldersQuery = graphql`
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

/**
 * Asks for active folders without a parent, sorted by name. Being outside the component, it stays
 * the same object at each render.
 */
const ROOT_FOLDERS = {
  folderFilter: { isActive: true, parentListFolderId: null },
  folderSortOrder: { orderBy: "name", orderDirection: "ASC" },
};

/** The categories of lists to choose from. */
export const ListCategoryColumn = () => {
  const { timezone } = useSelector(selectSettings);
  const hasFolders = isFlagEnabled("LIST_CUSTOM_CATEGORY");
  const query = useLiveQuery<ListCategoryColumnQuery>(foldersQuery, ROOT_FOLDERS, {
    skip: !hasFolders,
  });
  // Undefined while the flag is off or no answer has come. The section then gets an empty array,
  // so its heading already stands while QueryState, inside it, tells how the query is doing.
  const folders = query.data?.listFolders;
  return (
    <SideColumn>
      <ScrollView>
        <Section {...getDefaultCategories()} />
        {hasFolders && (
          <Section {...getCustomCategories(folders ?? [])}>
            <QueryState query={query} data={folders} failed={t("The categories could not be read")} inline />
          </Section>
        )}
        <Section {...getHistoricalCategories(timezone)} />
      </ScrollView>
      <ListCreator listModules={[LIST_MODULES.Lists]} />
    </SideColumn>
  );
};
