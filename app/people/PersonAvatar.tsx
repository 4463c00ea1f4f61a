import type { Person } from "../auth/person";
import { View } from "react-native";
import { useAppTheme } from "../components";
import { UserAvatar } from "../components/UserAvatar";

interface Props {
  readonly person: Pick<Person, "firstName" | "lastName" | "profilePic">;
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
