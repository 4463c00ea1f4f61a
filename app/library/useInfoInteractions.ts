/*
 * Gives the library's screens their actions: opening a folder, a file, its actions or the search,
 * and starring. Folders go through the history, while the rest opens as pop-ups whose code is
 * loaded on demand. The actions are handed on to those pop-ups, so a star set in a sheet or a file
 * opened from the search takes the same path as on the screen.
 */
import { graphql } from "react-relay";
import { useAuth } from "../auth/components/AuthProvider";
import { usePromisePortal } from "../components";
import { openOrTell } from "../components/openOrTell";
import { useStable } from "../components/useStable";
import { t } from "../core/translator";
import type { FileInfo } from "../files/fileInfo";
import { useSave } from "../graphql/client";
import { useHistory } from "../router";
import { INFO_ROOT } from "../router/paths";
import type { InfoInteractionManagerFileMutation } from "./__generated__/InfoInteractionManagerFileMutation.graphql";
import type { InfoInteractions } from "./infoInteractions";
import type { FileNode, FolderNode } from "./tree";

export const useInfoInteractions = (): InfoInteractions & { readonly openSearch: () => void } => {
  const { showPortal } = usePromisePortal();
  const history = useHistory();
  const { ifAuthedPersonDo } = useAuth();
  // The returned person has an id, by which Relay can match the new stars to the record it already
  // holds.
  const { save } = useSave(
    (commit, fileId: string, active: number) =>
      commit<InfoInteractionManagerFileMutation>({
        mutation: graphql`
          mutation InfoInteractionManagerFileMutation($input: UpdatePersonsFavoriteFilesInput!) {
            updatePersonsFavoriteFiles(input: $input) {
              person {
                id
                favoriteFiles {
                  id
                  isActive
                }
              }
            }
          }
        `,
        variables: { fileId, active },
      }),
    { isTap: true, event: "FILE_NOT_STARRED", text: t("The star could not be saved.") },
  );

  // `starred` is the state before the press, so a starred file sends 0 and any other sends 1.
  // Saving goes through `ifAuthedPersonDo` because a star belongs to a person.
  const starFile = useStable((fileId: string, starred: boolean) =>
    ifAuthedPersonDo(() => save(fileId, starred ? 0 : 1)),
  );
  const openFolder = useStable(({ id }: Pick<FolderNode, "id">) => history.push(`${INFO_ROOT}/${id}`));
  const openFileActions = useStable((fileInfo: FileInfo, includeHeader: boolean | undefined = true) => {
    // The import is inside the callback, so that `openOrTell` also covers code that fails to load.
    void openOrTell(async () => {
      const { FileActionSheet } = await import("./components/FileActionSheet");
      showPortal(FileActionSheet, { fileInfo, includeHeader, handleStarPress: starFile });
    });
  });
  // `initialIndex` counts within `files`, so both must come from the same list in the same order.
  const openFileViewer = useStable((files: readonly FileNode[], initialIndex: number) => {
    void openOrTell(async () => {
      const { LibraryFileViewer } = await import("./components/LibraryFileViewer");
      showPortal(LibraryFileViewer, { files, initialIndex, openFileActions });
    });
  });
  const openSearch = useStable(() => {
    void openOrTell(async () => {
      const { SearchModal } = await import("./components/SearchModal");
      showPortal(SearchModal, { openFolder, openFileActions, openFileViewer });
    });
  });
  return { openFolder, openFileActions, openFileViewer, openSearch, starFile };
};
