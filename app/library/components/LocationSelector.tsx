/*
 * Leads a new file through three steps in one dialog: choosing a category, choosing a folder in
 * it, and naming and saving. `category` and `folder` together hold the position: with both null
 * the top level is listed, with a category its folders, and with a folder `FileDetails` takes
 * over. Going back clears the latest choice, and going back from the first step discards the file.
 */
import { useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { Divider, type PopupProps, useAppTheme } from "../../components";
import { AppBar } from "../../components/AppBar";
import { removePhotos } from "../../components/photo/removePhotos";
import { DialogFrame } from "../../components/portal/Layer";
import { useEndWhenClosed } from "../../components/portal/useEndWhenClosed";
import { useUnsaved } from "../../components/useUnsaved";
import { t } from "../../core/translator";
import { QueryState } from "../../graphql/client";
import { useLeaving } from "../../router";
import { type FolderNode, STARRED_ID } from "../tree";
import { useFilesGraph } from "../useFilesGraph";
import { FileDetails } from "./FileDetails";
import { Folder } from "./Folder";

interface Props extends PopupProps {
  /** Path of the new picture or video, which exists only on this device until it is saved. */
  readonly path: string;
}

/** Asks for the folder and the name of a new file: first for a category, then for a folder in it. */
export const LocationSelector = ({ path, open, cancel, complete }: Props) => {
  const { colors } = useAppTheme();
  const { graph, query } = useFilesGraph();
  const [category, setCategory] = useState<FolderNode | null>(null);
  const [folder, setFolder] = useState<FolderNode | null>(null);
  /** Kept here, so that the typed name stays when another folder is chosen. */
  const [name, setName] = useState<string | null>(null);
  // Every way out without saving has to come through here, or the file would stay behind on the
  // device. The removal isn't awaited, so the dialog closes at once. A finished save calls
  // `complete` instead.
  const discard = () => {
    void removePhotos([path]);
    cancel();
  };
  // Also true while a folder is chosen, because that can't happen before a category is.
  const goesOneStep = category !== null;
  useUnsaved(
    true,
    (mayDrop) => mayDrop({ title: t("Discard it?"), text: t("It is not in the library yet.") }),
    goesOneStep,
  );
  // Gets `discard` and not the plain `cancel`, so that an ending through this hook removes the
  // file too.
  useEndWhenClosed({ open, cancel: discard });

  const isFolder = (node: object): node is FolderNode => "children" in node;
  // Files and the folder of stars are no places to save to, so they are left out. A category with
  // two files and one folder lists one row. Until the graph is there, this is undefined.
  const choices = (category ?? graph)?.children.filter(isFolder).filter(({ id }) => id !== STARRED_ID);
  const goBack = () => (goesOneStep ? setCategory(null) : discard());
  /** For the arrow. `DialogFrame` asks about unsaved changes by itself. */
  const leave = useLeaving(goBack);
  // Dismissing goes back a single step: from the details to the list, with the typed name kept,
  // and from there as `goBack` does. Being led away ends the whole dialog and discards the file
  // from whichever step.
  return (
    <DialogFrame
      accessibilityLabel={t("Add Media")}
      onDismiss={folder ? () => setFolder(null) : goBack}
      onLedAway={discard}
      style={{ backgroundColor: colors.surface }}
    >
      {folder ? (
        <FileDetails
          path={path}
          folder={folder}
          givenName={name}
          onNameChange={setName}
          onBack={() => setFolder(null)}
          onDone={() => complete()}
        />
      ) : (
        <View style={styles.fill}>
          <AppBar title={category?.name ?? t("Choose a folder")} onBackButtonPressed={leave} />
          <QueryState query={query} data={choices} empty={t("There is no folder here")}>
            {(nodes) => (
              <FlatList
                data={nodes}
                keyExtractor={({ id }) => id}
                ItemSeparatorComponent={Divider}
                renderItem={({ item }) => (
                  <Folder
                    title={item.name ?? ""}
                    isEmpty={item.children.length === 0}
                    onPress={() => (category ? setFolder(item) : setCategory(item))}
                  />
                )}
              />
            )}
          </QueryState>
        </View>
      )}
    </DialogFrame>
  );
};

const styles = StyleSheet.create({ fill: { flex: 1 } });
