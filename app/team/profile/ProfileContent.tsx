import { ScrollView, StyleSheet, View } from "react-native";
import { useAuth } from "../../auth/components/AuthProvider";
import { SignOutConfirm } from "../../auth/components/SignOutConfirm";
import {
  type AppTheme,
  FOCUS_RING_INSIDE,
  Heading,
  Text,
  Touchable,
  useDynamicStyleSheet,
  usePromisePortal,
} from "../../components";
import {
  getPhoneText,
  getPrimaryEmailFromPerson,
  getPrimaryPhoneNumberFromPerson,
} from "../../core/text/contacts";
import { getFullName } from "../../core/text/names";
import { t } from "../../core/translator";
import { type Query, QueryState } from "../../graphql/client";
import { EditableProfilePhoto } from "../../people/fields/EditableProfilePhoto";
import { PersonInfo, PersonInputType } from "../../people/fields/PersonInfo";
import type { Person } from "../../state/auth/person";
import { useTakePicture } from "../useTakePicture";
import type { ProfileContentQuery } from "./__generated__/ProfileContentQuery.graphql";
import { useProfileChanges } from "./useProfileChanges";

type Response = ProfileContentQuery["response"];
type ShownPerson = Partial<NonNullable<Response["person"]>>;

interface Props {
  /** The person as known from the sign-in, shown until the query has answered. */
  readonly person: Person;
  readonly query: Query<Response>;
  /** Whether the picture fits beside the other fields. */
  readonly isWide: boolean;
  readonly close: () => void;
}

export const ProfileContent = ({ person, query, isWide, close }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const { isSharedDevice, logout } = useAuth();
  const { showPortal } = usePromisePortal();
  const takePicture = useTakePicture(person);
  const { changeLanguage, changeCarrier } = useProfileChanges(person.id);

  const signOut = () => {
    if (!isSharedDevice) return showPortal(SignOutConfirm);
    close();
    logout();
  };
  const renderDetails = (shown: ShownPerson) => {
    const phone = getPrimaryPhoneNumberFromPerson(shown);
    return (
      <PersonInfo
        person={{
          email: getPrimaryEmailFromPerson(shown)?.email || t("None"),
          phoneNumber: getPhoneText(phone) || t("None"),
          mobileCarrierId: phone?.carrier?.id,
          preferredLanguage: shown.preferredLanguage,
        }}
        inputConfig={[
          { input: PersonInputType.Email, onChange: () => {}, readonly: true },
          { input: PersonInputType.Phone, onChange: () => {}, readonly: true },
          {
            input: PersonInputType.MobileCarrier,
            onChange: changeCarrier,
            data: query.data?.mobileCarriers ?? [],
            readonly: !phone?.number,
          },
          { input: PersonInputType.PreferredLanguage, onChange: changeLanguage },
        ]}
      />
    );
  };

  const firstDetails = renderDetails({ preferredLanguage: person.preferredLanguage });
  const known = query.data?.person;
  const { firstName, lastName } = known ?? person;
  return (
    <ScrollView contentContainerStyle={isWide && styles.columns}>
      <View style={[styles.photo, isWide && styles.photoColumn]}>
        <EditableProfilePhoto
          avatarSize={isWide ? 256 : 200}
          firstName={firstName}
          lastName={lastName}
          photoPath={known?.profilePic?.fileURI}
          showCamera={() => void takePicture()}
        />
        <Heading level={2} variant="h4" style={styles.name}>
          {getFullName({ firstName, lastName })}
        </Heading>
      </View>
      <View style={isWide && styles.detailsColumn}>
        <QueryState query={query} data={known} loading={firstDetails} empty={firstDetails}>
          {renderDetails}
        </QueryState>
        <Touchable onPress={signOut} style={styles.signOut}>
          <Text variant="subtitle1" style={styles.signOutText}>
            {(isSharedDevice ? t("Logout") : t("Sign out")).toUpperCase()}
          </Text>
        </Touchable>
      </View>
    </ScrollView>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    columns: { flexDirection: "row", flexGrow: 1 },
    photo: { alignItems: "center", gap: 16, padding: 16 },
    photoColumn: { flex: 1, paddingTop: 32 },
    detailsColumn: { flex: 2, borderLeftWidth: 1, borderLeftColor: colors.divider },
    name: { textAlign: "center" },
    signOut: { minHeight: 56, justifyContent: "center", paddingHorizontal: 16, ...FOCUS_RING_INSIDE },
    signOutText: { color: colors.primary },
  });
