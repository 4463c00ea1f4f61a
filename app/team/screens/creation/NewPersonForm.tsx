/*
 * Lays out the fields and the photo of a new person, with the button that saves them. It keeps no
 * data itself: values, errors and the picture come from its parent, and each input reports back
 * through `form.change`. On narrow screens the photo scrolls with the fields, and on wide ones it
 * stands beside them.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import { type AppTheme, useDimensions, useDynamicStyleSheet } from "../../../components";
import { BottomActionButton } from "../../../components/BottomActionButton";
import type { FormMediaControls } from "../../../components/photo/useFormMedia";
import { t } from "../../../core/translator";
import { EditableProfilePhoto } from "../../../people/fields/EditableProfilePhoto";
import { PersonInfo, PersonInputType } from "../../../people/fields/PersonInfo";
import type { Role } from "../../../people/fields/types";
import { PROFILE_PICTURE_SOURCE, type ProfilePicture } from "../../../people/profilePicture";
import type { PersonForm } from "../../usePersonForm";

interface Props {
  readonly form: PersonForm;
  readonly roles: readonly Role[];
  /**
   * Its `media` is null without a picture, "adding" while one is made ready, and otherwise an
   * object with the paths.
   */
  readonly picture: FormMediaControls<ProfilePicture>;
  /**
   * Locks both the photo and the button, so that nothing is added to or sent twice from a running
   * save.
   */
  readonly isSaving: boolean;
  readonly onSave: () => void;
}

export const NewPersonForm = ({ form, roles, picture, isSaving, onSave }: Props) => {
  const { isMobile } = useDimensions();
  const styles = useDynamicStyleSheet(sheet);
  // Errors for `roleIds` are found under `roles`, unlike those of the other fields, which share
  // the name of their value.
  const { person, errors, change } = form;
  // Blocks saving as well as a second picture, since the person would otherwise be sent without
  // the one being prepared.
  const isAdding = picture.media === "adding";
  // Made once and placed in one of two spots below, so that both layouts show the same photo.
  const photo = (
    <View style={styles.photo}>
      <EditableProfilePhoto
        avatarSize={isMobile ? 200 : 256}
        firstName={person.firstName}
        lastName={person.lastName}
        photoPath={picture.media === "adding" ? null : picture.media?.profilePic}
        readonly={isAdding || isSaving}
        showCamera={() => void picture.add(PROFILE_PICTURE_SOURCE)}
      />
    </View>
  );
  // The button stands outside the scrolling part and so stays in view. It can be pressed while
  // required fields are still empty, for instance with just a first name: the parent's save then
  // marks what is missing.
  return (
    <View style={styles.columns}>
      {!isMobile && photo}
      <View style={[styles.fields, !isMobile && styles.beside]}>
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
          {isMobile && photo}
          <PersonInfo
            person={person}
            inputConfig={[
              { input: PersonInputType.FirstName, onChange: change("firstName"), error: errors.firstName },
              { input: PersonInputType.LastName, onChange: change("lastName"), error: errors.lastName },
              { input: PersonInputType.Email, onChange: change("email"), error: errors.email },
              { input: PersonInputType.Phone, onChange: change("phoneNumber"), error: errors.phoneNumber },
              { input: PersonInputType.PreferredLanguage, onChange: change("preferredLanguage") },
              {
                input: PersonInputType.Roles,
                onChange: change("roleIds"),
                data: roles,
                error: errors.roles,
              },
              { input: PersonInputType.Pin, onChange: change("pin"), error: errors.pin },
            ]}
          />
        </ScrollView>
        <BottomActionButton
          buttonText={t("Save")}
          color="green"
          loading={isSaving}
          disabled={isSaving || isAdding || !form.hasChange || !form.isValid}
          onPress={onSave}
        />
      </View>
    </View>
  );
};

/**
 * On wide screens the flex values 1 and 2 give the photo a third of the width, about 400 of 1200.
 * `minWidth: 0` lets the fields become narrower than their content instead of pushing the photo
 * aside.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    columns: { flex: 1, flexDirection: "row" },
    photo: { flex: 1, alignItems: "center", padding: 32 },
    fields: { flex: 2, minWidth: 0 },
    beside: { borderLeftWidth: 1, borderLeftColor: colors.gray300 },
    content: { paddingBottom: 100 },
  });
