import { memo } from "react";
import { SectionList } from "react-native";
import { Divider } from "../../components";
import { DownloadStatus } from "../../files/downloadStatus";
import type { InfoInteractions } from "../infoInteractions";
import { type FolderNode, searchRecursive, type TreeNode } from "../tree";
import { File } from "./File";
import { Folder } from "./Folder";

interface Props extends Pick<InfoInteractions, "openFolder" | "openFileActions" | "openFileViewer"> {
  readonly graph: FolderNode;
  readonly text: string;
}

/** Draws only the rows on screen and some beyond: a short text is in thousands of names. */
export const SearchResults = memo(({ graph, text, openFolder, openFileActions, openFileViewer }: Props) => {
  const { folders, files } = searchRecursive(graph, text);
  return (
    <SectionList
      sections={[{ data: folders as readonly TreeNode[] }, { data: files }]}
      initialNumToRender={16}
      windowSize={5}
      keyboardShouldPersistTaps="handled"
      // The index makes the key unique: a file may be in several folders.
      keyExtractor={({ id }, index) => `${id} ${index}`}
      ItemSeparatorComponent={Divider}
      renderItem={({ item }) =>
        item.children ? (
          <Folder
            title={item.name ?? ""}
            isEmpty={item.children.length === 0}
            onPress={() => openFolder(item)}
          />
        ) : (
          <File
            fileInfo={item}
            downloadStatus={DownloadStatus.DOWNLOADED}
            handleFilePress={() => openFileViewer([item], 0)}
            handleLongPress={() => openFileActions(item)}
          />
        )
      }
    />
  );
});
