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

/** In points. A thumbnail would be blurred at this size. */
const LARGE = 100;

/** Hidden from screen readers, since the person's name is always next to it. */
export const PersonAvatar = ({ person: { firstName, lastName, profilePic }, size }: Props) => {
  const { colors } = useAppTheme();
  const thumbnail = size < LARGE ? profilePic?.thumbnail?.fileURI : null;
  return (
    <View aria-hidden>
      <UserAvatar
        firstName={firstName}
        lastName={lastName}
        uri={thumbnail ?? profilePic?.fileURI}
        size={size}
        backgroundColor={colors.blue100}
        textColor={colors.blue700}
      />
    </View>
  );
};
