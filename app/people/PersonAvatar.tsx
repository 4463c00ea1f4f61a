import { View } from "react-native";
import { useAppTheme } from "../components";
import { UserAvatar } from "../components/UserAvatar";

interface Props {
  readonly person: {
    readonly firstName?: string | null;
    readonly lastName?: string | null;
    readonly profilePic?: { readonly thumbnail?: { readonly fileURI?: string | null } | null } | null;
  };
  readonly size: number;
}

/** The person's photo or initials, beside their name. */
export const PersonAvatar = ({ person: { firstName, lastName, profilePic }, size }: Props) => {
  const { colors } = useAppTheme();
  return (
    <View aria-hidden>
      <UserAvatar
        firstName={firstName}
        lastName={lastName}
        uri={profilePic?.thumbnail?.fileURI}
        size={size}
        backgroundColor={colors.blue50}
        textColor={colors.blue700}
      />
    </View>
  );
};
