import type { FeatureToggle } from "../entities";
import { BaseRepository } from "./BaseRepository";

export class FeatureToggleRepository extends BaseRepository<typeof FeatureToggle> {
  /** Removes what was set on this device, including toggles that exist only here. */
  revertLocalChanges(): void {
    this.append([
      ["UPDATE FeatureToggle SET localActivated = NULL"],
      ["DELETE FROM FeatureToggle WHERE syncedTime IS NULL"],
    ]);
  }
}
