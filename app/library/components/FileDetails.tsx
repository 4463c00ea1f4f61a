/*
 * Shows a newly made picture or video, takes a name for it and saves it under the chosen folder.
 * The typed name is kept by the parent: it leaves through `onNameChange` and comes back as
 * `givenName`, and a suggested name stands in until then. Pressing the button runs the callback
 * given to `useSave`, which measures a picture, commits the mutation and only after that calls
 * `onDone`.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { useEnsureRight } from "../../auth/useEnsureRight";
import { Text, TextInput } from "../../components";
import { AppBar } from "../../components/AppBar";
import { BottomActionButton } from "../../components/BottomActionButton";
import { KeyboardAvoider } from "../../components/KeyboardAvoider";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { getContextInfo } from "../../core/context";
import { inTextLanguage, now } from "../../core/time";
import { t } from "../../core/translator";
import { FileViewerContent } from "../../files/components/FileViewerContent";
import { getFileKind } from "../../files/fileInfo";
import { useSave } from "../../graphql/client";
import { selectIsLocationAdminAndUp } from "../../state/auth/personAuth";
import type { FolderNode } from "../tree";
import type { FileDetails_createInformationFile_Mutation } from "./__generated__/FileDetails_createInformationFile_Mutation.graphql";
import { getImageSize } from "./getImageSize";

const createInformationFile = graphql`
  mutation FileDetails_createInformationFile_Mutation($input: CreateInformationFileInput!) {
    createInformationFile(input: $input) {
      companyFile {
        id
      }
    }
  }
`;

interface Props {
  readonly path: string;
  readonly folder: FolderNode;
  /** The name as typed. Null until somebody has typed one. */
  readonly givenName: string | null;
  readonly onNameChange: (name: string) => void;
  readonly onBack: () => void;
  /** Called when the file is in the library. */
  readonly onDone: () => void;
}

/** Shows a new picture or video, and saves it to the library under a name. If that fails, it stays open. */
export const FileDetails = ({ path, folder, givenName, onNameChange, onBack, onDone }: Props) => {
  const ensureAdmin = useEnsureRight(
    selectIsLocationAdminAndUp,
    t("Only people who manage this location can add files."),
  );
  // Takes what follows the last dot, so "a/b.c.jpg" gives "jpg". The path has to end in an
  // extension: without a dot `lastIndexOf` gives -1, the slice starts at 0 and the whole path
  // would count as one.
  const fileExtension = path.slice(path.lastIndexOf(".") + 1);
  const isFilm = getFileKind({ fileExtension }) === "video";
  // The initializer runs once per mount, so the time in the suggested name stands still while the
  // screen draws again.
  const [firstName] = useState(() => {
    const time = inTextLanguage(now()).format("lll");
    return isFilm ? t("Video, %{time}", { time }) : t("Photo, %{time}", { time });
  });
  // With `||` a cleared field would jump back to the suggested name. `??` lets it stay empty, and
  // the button is disabled until there is a name again.
  const name = givenName ?? firstName;
  const { save, isSaving } = useSave(
    async (commit) => {
      // Videos aren't measured, and an unreadable picture gives null as well. Spreading null adds
      // no keys, so the input then simply goes without width and height.
      const size = isFilm ? null : await getImageSize(path);
      await commit<FileDetails_createInformationFile_Mutation>({
        mutation: createInformationFile,
        variables: {
          ...size,
          name: name.trim(),
          local: path,
          fileExtension,
          subcategoryId: folder.id,
          deviceId: getContextInfo().deviceId,
          thumbId: null,
        },
      });
      // Reached only when the commit went through. A rejected commit leaves the callback before
      // this line, so the screen stays open with its file and name.
      onDone();
      SnackbarManager.show(t("%{name} is in the library.", { name: name.trim() }));
    },
    {
      ensure: ensureAdmin,
      event: "LIBRARY_FILE_NOT_SAVED",
      text: t("The file could not be saved. It is still here."),
    },
  );
  return (
    <KeyboardAvoider style={styles.fill}>
      <AppBar title={isFilm ? t("New video") : t("New picture")} onBackButtonPressed={onBack} />
      <View style={styles.fill}>
        <FileViewerContent file={{ name, fileExtension, fileURI: path }} />
      </View>
      <View style={styles.form}>
        <TextInput label={t("Name")} value={name} onChangeText={onNameChange} readOnly={isSaving} />
        <Text variant="body2">{t("Goes to %{folder}", { folder: folder.name ?? "" })}</Text>
      </View>
      <BottomActionButton
        buttonText={t("Save")}
        loading={isSaving}
        disabled={isSaving || name.trim() === ""}
        onPress={() => void save()}
      />
    </KeyboardAvoider>
  );
};

const styles = StyleSheet.create({
  fill: { flex: 1 },
  form: { gap: 8, padding: 16 },
});
