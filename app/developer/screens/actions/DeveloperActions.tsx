/*
 * Draws one row for each action, with a button that starts it. Synchronizing goes through the
 * Redux store, whose state also drives that button's spinner, while sending the log keeps its
 * progress in a hook of its own. Restarting and resetting can cost somebody data, so the first
 * asks about unsaved work and the second opens a confirmation.
 */
import { useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { Button, usePromisePortal } from "../../../components";
import { SplitRow } from "../../../components/settingsRows";
import { useSave } from "../../../graphql/client";
import { restart } from "../../../platform/restart";
import { mayLoseAll } from "../../../router";
import { ResetAppConfirmationModal } from "../../../settings/components/about/ResetSettingsModal";
import { syncInfoSelector, syncManual } from "../../../state/syncInfo";
import { ToolPage } from "../../components/ToolPage";
import { LOG_NOT_SENT, sendLog } from "../../sendLog";

/** The actions that people at the support line need most. */
const DeveloperActions = () => {
  const dispatch = useDispatch();
  const { showPortal } = usePromisePortal();
  const { syncingManually } = useSelector(syncInfoSelector);
  const log = useSave(sendLog, LOG_NOT_SENT);
  const [isBroken, setIsBroken] = useState(false);
  // Nothing restarts until the promise of mayLoseAll has come back true; an answer of false leaves
  // everything as it is.
  const startAnew = async () => {
    if (await mayLoseAll()) restart.restart();
  };
  // Thrown while drawing and not in the button's handler, because React's error boundaries catch
  // only what fails during drawing. The press sets the state, and the drawing that follows fails.
  // It has to stay below the hooks, which must run in the same order each time.
  if (isBroken) throw new Error("A developer wanted to see an error");
  return (
    <ToolPage>
      <SplitRow title="Synchronize" description="Sends what is new here, then fetches the server's changes.">
        <Button outlined loading={syncingManually} onPress={() => dispatch(syncManual())}>
          Sync now
        </Button>
      </SplitRow>
      <SplitRow title="Log" description="Sends what this device has noted to the log service.">
        <Button outlined loading={log.isSaving} disabled={log.isSaving} onPress={() => void log.save()}>
          Upload logs
        </Button>
      </SplitRow>
      <SplitRow title="Restart" description="Starts the application anew. What has been saved stays.">
        <Button outlined onPress={() => void startAnew()}>
          Restart
        </Button>
      </SplitRow>
      <SplitRow title="Reset" description="Deletes the location's data here and downloads it again.">
        <Button outlined type="red" onPress={() => showPortal(ResetAppConfirmationModal)}>
          Reset app
        </Button>
      </SplitRow>
      <SplitRow title="Error" description="Shows what people see when a screen fails.">
        <Button outlined onPress={() => setIsBroken(true)}>
          Provoke an error
        </Button>
      </SplitRow>
    </ToolPage>
  );
};

export default DeveloperActions;
