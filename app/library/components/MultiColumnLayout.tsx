/*
 * Lays out the library as columns side by side, with the open folder taken from the route. The id
 * in the route becomes a lineage from the top folder down to the open one, and the last
 * `maxColumns` of it are drawn with `FilesColumn`. The title, the way back and the marked rows are
 * all worked out from that same lineage, so they can't disagree.
 */
import { StyleSheet, View } from "react-native";
import { EmptyState, useAppTheme } from "../../components";
import { Page } from "../../components/Page";
import { t } from "../../core/translator";
import { QueryState } from "../../graphql/client";
import { useHistory, useParams } from "../../router";
import { INFO_ROOT } from "../../router/paths";
import { type FolderNode, getLineageRecursive, STARRED_ID, type TreeNode } from "../tree";
import { useFilesGraph } from "../useFilesGraph";
import { useInfoInteractions } from "../useInfoInteractions";
import { FilesColumn } from "./FilesColumn";
import { LibraryActions } from "./LibraryActions";

interface Props {
  /** Phones have room for one. */
  readonly maxColumns?: number;
}

const isFolder = (node: TreeNode): node is FolderNode => node.children !== undefined;

/** Shows the open folder and as many of its parents as fit. */
export const MultiColumnLayout = ({ maxColumns = 1 }: Props) => {
  const { colors } = useAppTheme();
  const history = useHistory();
  const { subcategory } = useParams<"subcategory">();
  const { graph, query, favoriteFiles } = useFilesGraph();
  const { openSearch, ...interactions } = useInfoInteractions();

  // If the folder was deleted or this person may not see it, the top folder is shown.
  const lineage =
    (graph && ((subcategory && getLineageRecursive(graph, subcategory)) || [graph]))?.filter(isFolder) ?? [];
  // The top folder is dropped and the rest read from its end. Top, A, B gives B with A as parent;
  // top, A gives A without a parent; the top alone gives neither.
  const [selected, parent] = lineage.slice(1).toReversed();
  // Undefined at the top folder, so the page gets no parent to go to. A folder directly below the
  // top leads back to the root path.
  const leave = selected && (() => history.goUp(parent ? `${INFO_ROOT}/${parent.id}` : INFO_ROOT));
  const title = selected?.id === STARRED_ID ? t("Starred") : selected?.name;

  // `maxColumns` must be at least 1, because `slice(-0)` would return the whole lineage.
  const shown = lineage.slice(-maxColumns);
  // Number of folders that are left out on the left. With four in the lineage and two columns it
  // is 2, so the first column marks `lineage[3]`. The last column looks past the end, gets
  // undefined and marks nothing.
  const first = lineage.length - shown.length;
  // The space of unused columns is filled by one view with their combined flex, so the others keep
  // their width: one folder out of three columns leaves a filler of 2. The hint in it shows only
  // while no folder is open.
  return (
    <Page
      title={title || t("Library")}
      parent={leave}
      scrolls={false}
      actions={<LibraryActions openSearch={openSearch} />}
    >
      <QueryState query={query} data={graph} failed={t("The library could not be read")}>
        {() => (
          <View style={styles.columns}>
            {shown.map((folder, index) => (
              <View
                key={folder.id}
                style={[styles.column, { borderRightColor: colors.divider, backgroundColor: colors.surface }]}
              >
                <FilesColumn
                  {...interactions}
                  folder={folder}
                  favoriteFiles={favoriteFiles}
                  selectedId={lineage[first + index + 1]?.id}
                />
              </View>
            ))}
            {shown.length < maxColumns && (
              <View style={[styles.fill, { flex: maxColumns - shown.length }]}>
                {lineage.length === 1 && (
                  <EmptyState mobile icon="folder-outline" header={t("Open a folder")} />
                )}
              </View>
            )}
          </View>
        )}
      </QueryState>
    </Page>
  );
};

const styles = StyleSheet.create({
  fill: { flex: 1 },
  columns: { flex: 1, flexDirection: "row" },
  column: { flex: 1, minWidth: 0, borderRightWidth: 1 },
});
