import { memo } from "react";
import { SectionList, StyleSheet } from "react-native";
import { Divider } from "../../components";
import { NoMatch } from "../../components/SelectDrawer/NoMatch";
import { DownloadStatus } from "../../files/downloadStatus";
import type { InfoInteractions } from "../infoInteractions";
import { type FolderNode, searchRecursive, type TreeNode } from "../tree";
import { File } from "./File";
import { Folder } from "./Folder";

/** These functions must stay the same, or every letter draws all rows. */
type Actions = Pick<InfoInteractions, "openFolder" | "openFileActions" | "openFileViewer">;

interface Props extends Actions {
  readonly graph: FolderNode;
  readonly text: string;
}

export const SearchResults = memo(({ graph, text, ...actions }: Props) => {
  const { folders, files } = searchRecursive(graph, text);
  return (
    <SectionList
      sections={[{ data: folders as readonly TreeNode[] }, { data: files }].filter(
        ({ data }) => data.length > 0,
      )}
      ListEmptyComponent={text === "" ? undefined : <NoMatch />}
      initialNumToRender={16}
      // One screen above and one below. Each letter can change all of these rows.
      windowSize={3}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.list}
      // The index makes the key unique: a file may be in several folders.
      keyExtractor={({ id }, index) => `${id} ${index}`}
      ItemSeparatorComponent={Divider}
      renderItem={({ item }) => <Result node={item} {...actions} />}
    />
  );
});

const Result = memo(
  ({ node, openFolder, openFileActions, openFileViewer }: Actions & { readonly node: TreeNode }) =>
    node.children ? (
      <Folder title={node.name ?? ""} isEmpty={node.children.length === 0} onPress={() => openFolder(node)} />
    ) : (
      <File
        fileInfo={node}
        downloadStatus={DownloadStatus.DOWNLOADED}
        handleFilePress={() => openFileViewer([node], 0)}
        handleLongPress={() => openFileActions(node)}
      />
    ),
);

const styles = StyleSheet.create({ list: { flexGrow: 1 } });
