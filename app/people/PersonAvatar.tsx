import { View } from "react-native";
import { useAppTheme } from "../components";
import { UserAvatar } from "../components/UserAvatar";

interface File {
  readonly fileURI?: string | null;
}

interface Props {
  readonly person: {
    readonly firstName?: string | null;
    readonly lastName?: string | null;
    readonly profilePic?: (File & { readonly thumbnail?: File | null }) | null;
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
        uri={profilePic?.thumbnail?.fileURI ?? profilePic?.fileURI}
        size={size}
        backgroundColor={colors.blueA2}
        textColor={colors.blue700}
      />
    </View>
  );
};
