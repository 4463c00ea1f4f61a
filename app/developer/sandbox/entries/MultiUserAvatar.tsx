/*
 * Shows the avatar for groups of one to four people, one below the other. The groups are fixed,
 * while two controls set the badge of all of them at once.
 */
import { View } from "react-native";
import { Divider, Text } from "../../../components";
import { MultiUserAvatar } from "../../../schedule/components/MultiUserAvatar";
import { AIKO, ANA, PRIYA, TOM } from "../samples/people";
import { PICTURE } from "../samples/pictures";
import { SamplePage } from "../samples/SamplePage";
import { useIconName } from "../samples/useIconName";
import { useThemeColor } from "../samples/useThemeColor";
import type { SandboxEntry } from "../types";

/**
 * Spread over a person to set their picture. The spread makes a copy, so the shared sample people
 * stay unchanged.
 */
const withPhoto = { profilePic: { fileURI: PICTURE } };
/**
 * Also the start of the largest group, so the last two groups differ only by the fourth person.
 */
const THREE = [ANA, { ...TOM, ...withPhoto }, PRIYA];
const GROUPS = [
  { title: "1 User", people: [{ ...ANA, ...withPhoto }] },
  { title: "2 Users", people: [TOM, PRIYA] },
  { title: "3 Users", people: THREE },
  { title: "3+ Users", people: [...THREE, AIKO] },
];

const MultiUserSandbox = () => {
  // The keys are prop names, since the object is spread onto each avatar. The hooks run once here
  // and not inside the loop over the groups.
  const badge = {
    badgeIconName: useIconName("Badge icon name", "thumb-up"),
    badgeIconBackgroundColor: useThemeColor(
      "Badge icon background color (requires badge icon name to apply)",
      "primary",
      { blue: "primary", green: "accent", red: "red500", gray: "gray200" },
    ),
  };
  return (
    <SamplePage>
      {GROUPS.map(({ title, people }) => (
        <View key={title} style={{ gap: 8 }}>
          <Text variant="h6">{title}</Text>
          <Divider />
          <MultiUserAvatar {...badge} avatarPersons={people} />
        </View>
      ))}
    </SamplePage>
  );
};

const multiUserAvatar: SandboxEntry = {
  name: "MultiUserAvatar",
  components: { MultiUserSandbox },
};

export default multiUserAvatar;
