/*
 * Lists the files and folders in one folder, or says that it is empty. It keeps no state of its
 * own: the folder, the starred files and the open child come in as props, and presses go out
 * through the functions of `InfoInteractions`. `isFile` decides for each child which kind of row
 * it gets.
 */
import { FlatList, StyleSheet } from "react-native";
import { useAuth } from "../../auth/components/AuthProvider";
import { LoginFirst } from "../../auth/components/LoginFirst";
import { Divider, EmptyState } from "../../components";
import { t } from "../../core/translator";
import { getDownloadStatus } from "../../files/downloadStatus";
import { useIsOffline } from "../../graphql/client";
import type { InfoInteractions } from "../infoInteractions";
import { type FileNode, type FolderNode, STARRED_ID, type TreeNode } from "../tree";
import { File } from "./File";
import { Folder } from "./Folder";

interface Props extends InfoInteractions {
  readonly folder: FolderNode;
  readonly favoriteFiles: readonly FileNode[];
  /** Id of the folder that is open in the next column. */
  readonly selectedId?: string;
}

/**
 * One folder among the children is enough for the whole count to be given in folders. Three
 * children without `children` of their own read "3 files". The list below asks for this text only
 * if the folder has something in it.
 */
const describeFolder = ({ children }: FolderNode): string =>
  children.some((child) => child.children)
    ? t({ one: "%{count} folder", other: "%{count} folders" }, { count: children.length })
    : t({ one: "%{count} file", other: "%{count} files" }, { count: children.length });

/**
 * An empty folder has an empty array here, which is truthy, so it still counts as a folder.
 */
const isFile = (node: TreeNode): node is FileNode => !node.children;

export const FilesColumn = ({
  folder,
  favoriteFiles,
  selectedId,
  openFolder,
  openFileViewer,
  openFileActions,
  starFile,
}: Props) => {
  const isOnline = !useIsOffline();
  // The viewer pages through files only, so the index it gets must be counted in this list and not
  // among the rows. With a folder, file A and file B, pressing B opens index 1 although it is the
  // third row.
  const files = folder.children.filter(isFile);
  // A set, so that each row can look up its star without going through the whole list.
  const favorites = new Set(favoriteFiles.map(({ id }) => id));
  if (folder.children.length === 0)
    return folder.id === STARRED_ID ? (
      <NothingStarred />
    ) : (
      <EmptyState mobile icon="folder-outline" header={t("This folder is empty")} />
    );
  return (
    <FlatList
      data={folder.children}
      keyExtractor={({ id }) => id}
      ItemSeparatorComponent={Divider}
      contentContainerStyle={styles.list}
      renderItem={({ item }) =>
        isFile(item) ? (
          <File
            fileInfo={item}
            starred={favorites.has(item.id)}
            downloadStatus={getDownloadStatus(item, isOnline)}
            handleFilePress={() => openFileViewer(files, files.indexOf(item))}
            handleLongPress={() => openFileActions(item)}
            handleStarPress={() => starFile(item.id, favorites.has(item.id))}
          />
        ) : (
          <Folder
            title={item.id === STARRED_ID ? t("Starred") : (item.name ?? "")}
            subtitle={item.children.length > 0 ? describeFolder(item) : undefined}
            isEmpty={item.children.length === 0}
            starred={item.id === STARRED_ID}
            isActive={item.id === selectedId}
            onPress={() => openFolder(item)}
          />
        )
      }
    />
  );
};

/**
 * An empty list of stars has two reasons. Somebody signed in learns how to star a file, while
 * others are asked to log in, since stars belong to a person.
 */
const NothingStarred = () => {
  const { isAuthed } = useAuth();
  return isAuthed ? (
    <EmptyState
      mobile
      icon="star-outline"
      header={t("Nothing starred")}
      caption={t("Tap the star beside a file to find it here.")}
    />
  ) : (
    <LoginFirst mobile icon="star-outline" header={t("Log in to go on here.")} />
  );
};

const styles = StyleSheet.create({ list: { paddingBottom: 16 } });
