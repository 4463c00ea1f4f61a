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

/** Points. From this size on a thumbnail is blurred. */
const LARGE = 100;

/** The person's photo or initials, beside their name. */
export const PersonAvatar = ({ person: { firstName, lastName, profilePic }, size }: Props) => {
  const { colors } = useAppTheme();
  const thumbnail = size < LARGE ? profilePic?.thumbnail?.fileURI : null;
  const uri = thumbnail ?? profilePic?.fileURI;
  return (
    <View aria-hidden>
      <UserAvatar
        // A new picture is tried also when the old one couldn't be loaded.
        key={uri}
        firstName={firstName}
        lastName={lastName}
        uri={uri}
        size={size}
        backgroundColor={colors.blue100}
        textColor={colors.blue700}
      />
    </View>
  );
};
