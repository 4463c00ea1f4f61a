/*
 * One page with a single library folder, whose texts and flags come from the sandbox hooks. The
 * subtitle is plain text, so its count of downloads is independent of the empty flag. Presses do
 * nothing.
 */
import { Folder } from "../../../library/components/Folder";
import { useBoolean, useText } from "../declarations";
import type { SandboxEntry } from "../types";

const FolderSandbox = () => {
  const title = useText("Title", "Standard Folder");
  const subtitle = useText("Subtitle", "7/8 downloaded");
  const isActive = useBoolean("Opened folder", false);
  const starred = useBoolean("Starred folder", false);
  const isEmpty = useBoolean("Empty folder", false);
  return (
    <Folder
      title={title}
      subtitle={subtitle}
      isActive={isActive}
      starred={starred}
      isEmpty={isEmpty}
      onPress={() => {}}
    />
  );
};

const folder: SandboxEntry = { name: "Folder", components: { FolderSandbox } };

export default folder;
