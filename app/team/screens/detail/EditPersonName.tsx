/*
 * Lets a user change the first and last name of one person in a full-size dialog. The typed names
 * live in the form of `usePersonForm`, which also supplies the errors and decides whether Save can
 * be pressed. The Save button and the submit key of both fields lead to the same `save`, which
 * sends the rename mutation and then completes the popup. The close button cancels without sending
 * anything.
 */
import { StyleSheet, View } from "react-native";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { Button, focusAtOnce, type PopupProps, TextInput } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { useUnsaved } from "../../../components/useUnsaved";
import { t } from "../../../core/translator";
import { useSave } from "../../../graphql/client";
import { selectMayRename } from "../../rights";
import { usePersonForm } from "../../usePersonForm";
import type { PersonDetailName_updatePerson_Mutation as Mutation } from "./__generated__/PersonDetailName_updatePerson_Mutation.graphql";
import { type ShownPerson, updatePersonName } from "./PersonDetail";

interface Props extends PopupProps {
  readonly person: ShownPerson;
}

export const EditPersonName = ({ person, cancel, complete }: Props) => {
  const { id, firstName, lastName } = person;
  const form = usePersonForm({ firstName, lastName });
  useUnsaved(form.hasChange);

  // The same rule decides in `PersonActions` whether the menu with "Edit name" appears, so a
  // change to one has to suit the other.
  const ensureMayRename = useEnsureRight(
    (state) => selectMayRename(state, person),
    t("Only a manager can change this person."),
  );
  const { save, isSaving } = useSave(
    async (commit) => {
      // The submit key calls `save` without regard to the disabled Save button, so invalid names
      // can get here. Returning keeps the dialog open with the errors at the fields.
      if (!form.isValid) return;
      const names = { firstName: form.person.firstName, lastName: form.person.lastName };
      // Both names are sent even if one is unchanged: turning Ann Lee into Ann Berg sends "Ann"
      // and "Berg".
      await commit<Mutation>({ mutation: updatePersonName, variables: { id, ...names } });
      // Not reached if the commit throws, so after a failure the dialog stays open with the typed
      // names.
      complete();
    },
    { ensure: ensureMayRename, event: "PERSON_NOT_RENAMED", text: t("The name could not be saved.") },
  );
  return (
    <DialogBox size="full" accessibilityLabel={t("Edit name")} close={cancel}>
      <DialogBox.Header
        leftButtonItems={[<DialogBox.CloseButton key="close" close={cancel} />]}
        rightButtonItems={[
          <Button
            key="save"
            asLink
            loading={isSaving}
            disabled={isSaving || !form.isValid}
            onPress={() => void save()}
          >
            {t("Save")}
          </Button>,
        ]}
      />
      <View style={styles.page}>
        <TextInput
          ref={focusAtOnce}
          label={t("First name")}
          value={form.person.firstName ?? ""}
          error={form.errors.firstName}
          onChangeText={form.change("firstName")}
          onSubmitEditing={() => void save()}
          autoComplete="off"
          autoCorrect={false}
        />
        <TextInput
          label={t("Last name")}
          value={form.person.lastName ?? ""}
          error={form.errors.lastName}
          onChangeText={form.change("lastName")}
          onSubmitEditing={() => void save()}
          autoComplete="off"
          autoCorrect={false}
        />
      </View>
    </DialogBox>
  );
};

const styles = StyleSheet.create({
  page: { width: "100%", maxWidth: 512, alignSelf: "center", gap: 16, padding: 16 },
});
