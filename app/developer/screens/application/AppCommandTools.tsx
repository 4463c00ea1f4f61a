/*
 * Shows the address the application was launched with and offers a jump to an incomplete list. The
 * jump builds an address as text, decodes it into a command and has the router execute it, so a
 * press tries the whole path a link takes.
 */
import { useSelector } from "react-redux";
import { Button, Text } from "../../../components";
import { openOrTell } from "../../../components/openOrTell";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { AppCommandRouter } from "../../../core/application/AppCommandRouter";
import { decodeCommand } from "../../../core/application/decodeCommand";
import { getLaunchUrl } from "../../../core/application/launchUrl";
import { dbManager } from "../../../database";
import { selectLocationId } from "../../../state/auth/deviceAuth";
import { ToolPage, ToolSection } from "../../components/ToolPage";

/** Opens a list in the same way as links and notifications do. */
const openIncompleteListInstance = async (locationId: string | null): Promise<void> => {
  const lists = dbManager.connections.read.getRepository("ListInstance");
  const list = await lists.findOne({ where: { completionTime: null } });
  // Without a list there is no id to build an address from, so a message takes the place of the
  // jump.
  if (!list) return SnackbarManager.show("There is no incomplete list here.");
  const command = decodeCommand(`/lists?listInstanceId=${list.id}&locationId=${locationId}`);
  // An address that decodes to nothing runs no command.
  if (command) await AppCommandRouter.executeCommand(command);
};

const AppCommandTools = () => {
  const locationId = useSelector(selectLocationId);
  return (
    <ToolPage>
      <ToolSection>
        <Text selectable>{`Initial URL: ${getLaunchUrl() ?? "none"}`}</Text>
        <Button onPress={() => void openOrTell(() => openIncompleteListInstance(locationId))}>
          Go to an incomplete list instance
        </Button>
      </ToolSection>
    </ToolPage>
  );
};

export default AppCommandTools;
