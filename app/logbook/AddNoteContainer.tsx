import { useEffect, useRef, useState } from "react";
import type { TextInputInstance } from "react-native";
import { useDispatch } from "react-redux";
import { graphql, type SelectorStoreUpdater } from "relay-runtime";
import { Button, Divider, type PopupProps, TextInput } from "../components";
import { Drawer } from "../components/Drawer";
import { logGeneral } from "../core/logging";
import { addToast } from "../core/toaster";
import { t } from "../core/translator";
import type { NoteLinkType } from "../database/entities/notes";
import { useMutation } from "../graphql/client";
import type { AddNoteContainerMutation as Mutation } from "./__generated__/AddNoteContainerMutation.graphql";

const mutation = graphql`
  mutation AddNoteContainerMutation($input: CreateNoteInput!) {
    createNote(input: $input) {
      note {
        id
        body
        noteActions {
          id
        }
        noteReaders {
          id
        }
      }
    }
  }
`;

interface Props extends PopupProps {
  /** Global id of what the note is about. Without it, it is a logbook entry of its own. */
  readonly linkId?: string;
  readonly linkType?: (typeof NoteLinkType)[keyof typeof NoteLinkType];
  readonly createNoteUpdater?: SelectorStoreUpdater<Mutation["response"]>;
  readonly headerTitle?: string;
  readonly saveButtonText?: string;
}

/** Writes a note. Photos, flags and mentions come with the logbook. */
export const AddNoteContainer = ({
  linkId,
  linkType,
  createNoteUpdater,
  headerTitle = t("Logbook Entry"),
  saveButtonText = t("Post"),
  open,
  requestClose,
  cancel,
  complete,
}: Props) => {
  const dispatch = useDispatch();
  const mutations = useMutation();
  const field = useRef<TextInputInstance>(null);
  const [body, setBody] = useState("");
  const [isPosting, setIsPosting] = useState(false);
  useEffect(() => field.current?.focus(), []);

  const post = async () => {
    setIsPosting(true);
    try {
      const { error } = await mutations.commitMutationAsync<Mutation>({
        mutation,
        variables: { body, linkId, linkType },
        updater: createNoteUpdater,
      });
      if (error) throw error;
      complete();
    } catch (error) {
      logGeneral.error("NOTE_NOT_POSTED", error);
      setIsPosting(false);
      dispatch(
        addToast({ toastId: "NOTE_NOT_POSTED", content: t("The note was not posted. Please try again.") }),
      );
    }
  };
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header
        title={headerTitle}
        onClose={requestClose}
        rightItem={
          <Button
            asLink
            loading={isPosting}
            disabled={isPosting || body.trim() === ""}
            onPress={() => void post()}
          >
            {saveButtonText}
          </Button>
        }
      />
      <Divider />
      <Drawer.Content style={CONTENT}>
        <TextInput
          ref={field}
          label={t("Note")}
          value={body}
          onChangeText={setBody}
          multiline
          style={FIELD}
        />
      </Drawer.Content>
    </Drawer>
  );
};

const CONTENT = { padding: 16 };
const FIELD = { minHeight: 160, paddingVertical: 12, textAlignVertical: "top" } as const;
