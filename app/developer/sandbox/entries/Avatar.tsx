/*
 * Shows user avatars, once with controls for the name, picture and size, and once as a fixed set
 * of sizes and special cases.
 */
import { UserAvatar } from "../../../components/UserAvatar";
import { useNumber, useText } from "../declarations";
import { ANA } from "../samples/people";
import { MISSING_PICTURE, PICTURE } from "../samples/pictures";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import type { SandboxEntry } from "../types";

/**
 * The hooks stand right in the props. They still run in the same order at each drawing, which is
 * also the order of their controls in the panel.
 */
const AvatarSandbox = () => (
  <SamplePage>
    <UserAvatar
      firstName={useText("First name", ANA.firstName)}
      lastName={useText("Last name", ANA.lastName)}
      uri={useText("URI", "")}
      size={useNumber("Size", 48)}
    />
  </SamplePage>
);

/**
 * The size comes after the spread person, so it would win over a size in there.
 */
const States = () => (
  <SamplePage>
    <Section row title="Sizes">
      {[24, 32, 40, 48, 72].map((size) => (
        <UserAvatar key={size} {...ANA} size={size} />
      ))}
    </Section>
    <Section row title="Without a last name, with a photo, with one that is gone">
      <UserAvatar firstName="Ana" onPress={() => {}} />
      <UserAvatar size={48} uri={PICTURE} />
      <UserAvatar {...ANA} size={48} uri={MISSING_PICTURE} />
    </Section>
  </SamplePage>
);

const avatar: SandboxEntry = { name: "Avatar", components: { AvatarSandbox, States } };

export default avatar;
