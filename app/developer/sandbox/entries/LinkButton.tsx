/*
 * Shows one LinkButton in the sandbox, with its label, underline and size taken from controls and
 * a press handler that does nothing.
 */
import { LinkButton } from "../../../schedule/components/LinkButton";
import { useBoolean, useSelect, useText } from "../declarations";
import { SamplePage } from "../samples/SamplePage";
import type { SandboxEntry } from "../types";

const LinkButtonSandBox = () => {
  const label = useText("Button text", "Press Me");
  const underlined = useBoolean("Outlined", false);
  // The options are plain strings, without separate labels.
  const size = useSelect("Size", "small", ["small", "standard"]);
  return (
    <SamplePage>
      <LinkButton label={label} underlined={underlined} size={size} onPress={() => {}} />
    </SamplePage>
  );
};

const linkButton: SandboxEntry = { name: "LinkButton", components: { LinkButtonSandBox } };

export default linkButton;
