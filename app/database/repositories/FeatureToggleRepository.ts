import type { FeatureToggle } from "../entities";
import { BaseRepository } from "./BaseRepository";

export class FeatureToggleRepository extends BaseRepository<typeof FeatureToggle> {
  /** Drops what was set on this device, and the toggles that exist nowhere else. */
  revertLocalChanges(): void {
    this.append([
      ["UPDATE FeatureToggle SET localActivated = NULL"],
      ["DELETE FROM FeatureToggle WHERE syncedTime IS NULL"],
    ]);
  }
}
