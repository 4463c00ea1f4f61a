/*
 * Shows one person's record with photo, name, links to related pages and a form for contact data,
 * language, roles and PIN. The person from the query is flattened by `toPersonValue` into the
 * values that `usePersonForm` starts from, and the form reports back what has changed. Saving
 * sends those changes, requests a sync, and clears them from the form. Rights are selected one by
 * one, because a user may see or change some fields and not others.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { type AppTheme, Heading, useDynamicStyleSheet } from "../../../components";
import { BottomActionButton } from "../../../components/BottomActionButton";
import { takeLostFocus } from "../../../components/focus";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { useUnsaved } from "../../../components/useUnsaved";
import { getContextInfo } from "../../../core/context";
import type { State } from "../../../core/store/state";
import {
  getPhoneText,
  getPrimaryEmailFromPerson,
  getPrimaryPhoneNumberFromPerson,
} from "../../../core/text/contacts";
import { getFullName } from "../../../core/text/names";
import { t } from "../../../core/translator";
import { useSave } from "../../../graphql/client";
import { selectIsContactInfoShown } from "../../../people/access";
import { EditableProfilePhoto } from "../../../people/fields/EditableProfilePhoto";
import { PersonInfo, PersonInputType } from "../../../people/fields/PersonInfo";
import type { MobileCarrier, Role } from "../../../people/fields/types";
import { endWaiting, useHistory } from "../../../router";
import { selectAuthedPersonId, userUpdatesLanguage } from "../../../state/auth/personAuth";
import { syncManual } from "../../../state/syncInfo";
import { selectMayChangeRoles, selectMayEdit, selectMayKnowPin, selectMayTakePhoto } from "../../rights";
import { usePersonForm } from "../../usePersonForm";
import { useTakePicture } from "../../useTakePicture";
import type { PersonDetailProfile_updatePerson_Mutation as Mutation } from "./__generated__/PersonDetailProfile_updatePerson_Mutation.graphql";
import { DetailHeader } from "./DetailHeader";
import { HistoryButton } from "./HistoryButton";
import { PersonActions } from "./PersonActions";
import { type ShownPerson, updatePersonProfile } from "./PersonDetail";
import { ScheduleButton } from "./ScheduleButton";

interface Props {
  readonly person: ShownPerson;
  readonly roles: readonly Role[];
  readonly mobileCarriers: readonly MobileCarrier[];
  /**
   * Closes at once, without asking about unsaved changes. `DetailHeader` wraps it in `useLeaving`
   * for its button, while the deletion calls it directly.
   */
  readonly close: () => void;
}

/**
 * Reduces the nested record to the flat fields of the form. Only the primary email and the primary
 * phone number are taken, and the carrier comes from that same phone number. Roles become a list
 * of ids: `[{ id: "a" }, { id: "b" }]` gives `["a", "b"]`, and missing roles give an empty list.
 */
const toPersonValue = (person: ShownPerson) => {
  const phone = getPrimaryPhoneNumberFromPerson(person);
  return {
    email: getPrimaryEmailFromPerson(person)?.email ?? "",
    phoneNumber: getPhoneText(phone),
    mobileCarrierId: phone?.carrier?.id ?? null,
    preferredLanguage: person.preferredLanguage ?? null,
    roleIds: (person.roles ?? []).map(({ id }) => id),
    pin: person.pin ?? "",
  };
};

/** Shows the record of a person, as a form to those who may change it. */
export const PersonRecord = ({ person, roles, mobileCarriers, close }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const dispatch = useDispatch();
  const history = useHistory();
  const isOwn = useSelector(selectAuthedPersonId) === person.id;
  // Locks the email, phone, carrier and language fields, and removes the Save button. Roles, photo
  // and PIN follow rights of their own.
  const isReadOnly = !useSelector((state: State) => selectMayEdit(state, person));
  const mayChangeRoles = useSelector(selectMayChangeRoles);
  const mayKnowPin = useSelector((state: State) => selectMayKnowPin(state, person));
  const mayTakePhoto = useSelector((state: State) => selectMayTakePhoto(state, person));
  // Whoever may edit the person also sees the contact fields, whatever the selector says. The
  // selector stays on the left of `||`, because on the right its hook would be skipped at some
  // renders, which React doesn't allow.
  const isContactShown =
    useSelector((state: State) => selectIsContactInfoShown(state, person)) || !isReadOnly;
  // Shared by the option in the menu and the photo itself, so both start the same process.
  const takePicture = useTakePicture(person);

  // Computed again at each render, so it follows the person in the latest answer. `save` also
  // takes the former roles from it.
  const known = toPersonValue(person);
  const form = usePersonForm(known);
  const { changes, errors } = form;
  useUnsaved(form.hasChange);
  // Editing is always required, and the further rights only if the field in question has changed.
  // An empty list is truthy, so removing the last role still needs the right to change roles. The
  // PIN is compared with `undefined`, because a PIN that was emptied is falsy and yet a change.
  const ensureMayEdit = useEnsureRight(
    (state) =>
      selectMayEdit(state, person) &&
      (!changes.roleIds || selectMayChangeRoles(state)) &&
      (changes.pin === undefined || selectMayKnowPin(state, person)),
    t("Only a manager can change this person."),
  );
  const { save, isSaving } = useSave(
    async (commit) => {
      // "Try again" saves the form as it is then, so it may be invalid. The fields show what is wrong.
      if (!form.isValid) return;
      // Undefined if the language wasn't changed. The spreads below then add nothing: spreading
      // `undefined`, `null` or `false` into an object has no effect. For example, changing the
      // roles from `["a"]` to `["a", "b"]` sends the new list as `roleIds` and `["a"]` as
      // `formerRoleIds`. Choosing "es" in one's own record sends it both as `preferredLanguage`
      // and as `language`, but in somebody else's record only as `preferredLanguage`.
      const { preferredLanguage: language } = changes;
      await commit<Mutation>({
        mutation: updatePersonProfile,
        // `language` is the answer to a question at the first sign-in. People who set their own language have answered
        // it.
        variables: {
          id: person.id,
          ...changes,
          ...(changes.roleIds && { formerRoleIds: known.roleIds }),
          ...(isOwn && language && { language }),
        },
      });
      // Sent at once: the person may be waiting at another tablet with a new PIN.
      dispatch(syncManual({ shouldSyncDown: false }));
      // Gets the same `changes` object that was sent, so text typed while the mutation ran is not
      // in it. If the commit throws, this line isn't reached and the changes stay in the form.
      form.forget(changes);
      endWaiting(history);
      // Looks up the current person now instead of using `isOwn`, which was computed before the
      // mutation was awaited. Somebody else may have signed in since, and their language must not
      // switch.
      if (language && getContextInfo().personId === person.id) dispatch(userUpdatesLanguage(language));
      SnackbarManager.show(t("Changes saved."));
    },
    { ensure: ensureMayEdit, event: "PERSON_NOT_SAVED", text: t("The changes could not be saved.") },
  );

  return (
    <>
      <DetailHeader close={close}>
        <PersonActions person={person} takePicture={takePicture} close={close} />
      </DetailHeader>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
        <View style={styles.head}>
          <EditableProfilePhoto
            firstName={person.firstName}
            lastName={person.lastName}
            photoPath={person.profilePic?.fileURI}
            readonly={!mayTakePhoto}
            showCamera={() => void takePicture()}
          />
          <Heading ref={takeLostFocus} level={2} variant="h5" style={styles.name}>
            {getFullName(person)}
          </Heading>
          <View style={styles.buttons}>
            <HistoryButton personId={person.id} />
            <ScheduleButton person={person} />
          </View>
        </View>
        <View style={styles.thickDivider} />
        <PersonInfo
          person={form.person}
          inputConfig={[
            {
              input: PersonInputType.Email,
              onChange: form.change("email"),
              error: errors.email,
              readonly: isReadOnly,
              isVisible: isContactShown,
            },
            {
              input: PersonInputType.Phone,
              onChange: form.change("phoneNumber"),
              error: errors.phoneNumber,
              readonly: isReadOnly,
              isVisible: isContactShown,
            },
            {
              input: PersonInputType.MobileCarrier,
              onChange: form.change("mobileCarrierId"),
              data: mobileCarriers,
              // The carrier is stored with the phone number.
              readonly: isReadOnly || !form.person.phoneNumber,
              isVisible: isContactShown,
            },
            {
              input: PersonInputType.PreferredLanguage,
              onChange: form.change("preferredLanguage"),
              readonly: isReadOnly,
            },
            {
              input: PersonInputType.Roles,
              onChange: form.change("roleIds"),
              data: roles,
              error: errors.roles,
              readonly: !mayChangeRoles,
            },
            {
              input: PersonInputType.Pin,
              onChange: form.change("pin"),
              error: errors.pin,
              isVisible: mayKnowPin,
            },
          ]}
        />
      </ScrollView>
      {!isReadOnly && (
        <BottomActionButton
          buttonText={t("Save")}
          color="green"
          loading={isSaving}
          disabled={isSaving || !form.hasChange || !form.isValid}
          onPress={() => void save()}
        />
      )}
    </>
  );
};

/**
 * Takes the theme as a parameter, so the divider gets its colour from the current theme.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    content: { paddingBottom: 100 },
    head: { alignItems: "center", gap: 16, paddingHorizontal: 16, paddingBottom: 24 },
    name: { textAlign: "center" },
    buttons: { flexDirection: "row", flexWrap: "wrap", justifyContent: "center", gap: 12 },
    thickDivider: { height: 16, backgroundColor: colors.gray100 },
  });
