import { StyleSheet, View } from "react-native";
import { FAB } from "../../components/FAB";
import { t } from "../../core/translator";
import { PersonAvatar } from "../PersonAvatar";

interface Props {
  readonly avatarSize?: number;
  readonly firstName?: string | null;
  readonly lastName?: string | null;
  readonly photoPath?: string | null;
  readonly readonly?: boolean;
  /** Called to take or choose another picture. */
  readonly showCamera: () => void;
}

export const EditableProfilePhoto = ({
  avatarSize = 200,
  firstName,
  lastName,
  photoPath,
  readonly = false,
  showCamera,
}: Props) => (
  <View style={styles.photo}>
    <PersonAvatar person={{ firstName, lastName, profilePic: { fileURI: photoPath } }} size={avatarSize} />
    {!readonly && (
      <FAB
        small
        icon="camera-outline"
        accessibilityLabel={t("Change picture")}
        onPress={showCamera}
        style={styles.button}
      />
    )}
  </View>
);

const styles = StyleSheet.create({
  photo: { alignSelf: "center" },
  button: { position: "absolute", right: 0, bottom: "5%" },
});
