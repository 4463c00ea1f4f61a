import type { BatchRunner } from "../batches";
import { entities, type Entity, type EntityName } from "../entities";
import { AnnouncementRepository } from "./AnnouncementRepository";
import { BaseRepository } from "./BaseRepository";
import { DateCodeRepository } from "./DateCodeRepository";
import { DateCodeTemplateRepository } from "./DateCodeTemplateRepository";
import { DirtyEventRepository } from "./DirtyEventRepository";
import { FeatureToggleRepository } from "./FeatureToggleRepository";
import { FileRepository } from "./FileRepository";
import { ItemAssignmentRepository } from "./ItemAssignmentRepository";
import { ItemFlagRepository } from "./ItemFlagRepository";
import { ItemResultHasItemFlagRepository } from "./ItemResultHasItemFlagRepository";
import { ItemResultRepository } from "./ItemResultRepository";
import { ItemTemplateSavedValueRepository } from "./ItemTemplateSavedValueRepository";
import { LabelMediaRepository } from "./LabelMediaRepository";
import { ListInstanceRepository } from "./ListInstanceRepository";
import { MigrationRepository } from "./MigrationRepository";
import { NotificationRepository } from "./NotificationRepository";
import { PersonRepository } from "./PersonRepository";
import { PrinterRepository } from "./PrinterRepository";
import { ProductVariableRepository } from "./ProductVariableRepository";
import { WorkOrderInstancePropertyRepository } from "./WorkOrderInstancePropertyRepository";

/** Tables with their own reads and writes. All others use `BaseRepository`. */
const ownRepositories = {
  Announcement: AnnouncementRepository,
  DateCode: DateCodeRepository,
  DateCodeTemplate: DateCodeTemplateRepository,
  DirtyEvent: DirtyEventRepository,
  FeatureToggle: FeatureToggleRepository,
  File: FileRepository,
  ItemAssignment: ItemAssignmentRepository,
  ItemFlag: ItemFlagRepository,
  ItemResult: ItemResultRepository,
  ItemResultHasItemFlag: ItemResultHasItemFlagRepository,
  ItemTemplateSavedValue: ItemTemplateSavedValueRepository,
  LabelMedia: LabelMediaRepository,
  ListInstance: ListInstanceRepository,
  Migration: MigrationRepository,
  Notification: NotificationRepository,
  Person: PersonRepository,
  Printer: PrinterRepository,
  ProductVariable: ProductVariableRepository,
  WorkOrderInstanceProperty: WorkOrderInstancePropertyRepository,
};

type OwnRepositories = typeof ownRepositories;

export type RepositoryOf<N extends EntityName> = N extends keyof OwnRepositories
  ? InstanceType<OwnRepositories[N]>
  : BaseRepository<(typeof entities)[N]>;

type RepositoryClass = new (connection: BatchRunner, entity: Entity) => BaseRepository;
// Each class only takes its own entity. The names pair them up below.
const classes = ownRepositories as unknown as Readonly<Record<string, RepositoryClass | undefined>>;

export function createRepository<N extends EntityName>(connection: BatchRunner, name: N): RepositoryOf<N> {
  const Repository = classes[name] ?? BaseRepository;
  return new Repository(connection, entities[name]) as RepositoryOf<N>;
}
