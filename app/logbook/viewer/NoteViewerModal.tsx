import { Button, type PopupProps, Text } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { t } from "../../core/translator";
import { QueryState } from "../../graphql/client";
import { UnpostedComment } from "../writing/UnpostedComment";
import { NoteListScreen } from "./NoteListScreen";
import { useNote } from "./useNote";

interface Props extends Pick<PopupProps, "cancel"> {
  readonly noteId: string;
}

/** A note above whatever screen has shown it. */
export const NoteViewerModal = ({ noteId, cancel }: Props) => {
  const { query, note, isElsewhere } = useNote(noteId, { anywhere: true });

  const getTitle = () => {
    if (query.data === null && !query.error && !query.offline) return `${t("Loading")}...`;
    return note || query.data === null ? t("Logbook Entry") : t("Logbook Entry Removed");
  };
  return (
    <DialogBox title={getTitle()} size="medium" close={cancel}>
      <QueryState
        query={query}
        data={note}
        empty={<RemovedNote noteId={noteId} close={cancel} />}
        failed={t("The entry could not be read")}
      >
        {(shown) => <NoteListScreen note={shown} isReadOnly={isElsewhere} onCancel={cancel} />}
      </QueryState>
    </DialogBox>
  );
};

const RemovedNote = ({ noteId, close }: { readonly noteId: string; readonly close: () => void }) => (
  <>
    <DialogBox.Content>
      <Text>{t("This logbook entry has been removed on a different device.")}</Text>
      <UnpostedComment noteId={noteId} />
    </DialogBox.Content>
    <DialogBox.Footer>
      <Button onPress={close}>{t("Close")}</Button>
    </DialogBox.Footer>
  </>
);
