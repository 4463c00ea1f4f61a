import type { BatchRunner } from "../batches";
import { type entities, type Entity, type EntityName, findEntity } from "../entities";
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

/** Tables with reads and writes of their own. All others have the shared repository. */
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

type Entities = typeof entities;
type OwnRepositories = typeof ownRepositories;

export type RepositoryOf<N extends string> = N extends keyof OwnRepositories
  ? InstanceType<OwnRepositories[N]>
  : N extends EntityName
    ? BaseRepository<Entities[N]>
    : BaseRepository;

type RepositoryClass = new (connection: BatchRunner, entity: Entity) => BaseRepository;
// Each class takes its own entity only, which the names pair up below.
const classes = ownRepositories as unknown as Readonly<Record<string, RepositoryClass | undefined>>;

export function createRepository(connection: BatchRunner, name: string): BaseRepository {
  const entity = findEntity(name);
  if (!entity) throw new Error(`There is no table ${name}`);
  const Repository = classes[entity.name] ?? BaseRepository;
  return new Repository(connection, entity);
}
