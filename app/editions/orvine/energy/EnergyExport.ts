import { Platform } from 'react-native';
import { BleUtil } from '../../../core/ble/BleUtil';
import { constant } from '../../../core/constant';
import { fileName } from '../../../core/fileName';
import { currentNet } from '../../../core/home/homes';
import { isOffline } from '../../../core/home/reach';
import { I18n } from '../../../core/I18n';
import { Loading } from '../../../core/screen/Loading';
import type { Screen } from '../../../core/screen/Screen';
import { toastLong, toastShort } from '../../../core/screen/ToastUtil';
import { exportedFiles } from '../../../platform/files/exportedFiles';
import type { AddressText } from '../../../platform/mesh/contract';
import { hasSensor } from '../../../screens/common/sensing/lampSensorSettings';
import { storedUnits } from '../../../screens/common/targets/targets';
import type { LampTarget } from '../../../screens/common/writes/giveLamps';
import { fetchRecord } from './fetchRecord';

/** The overlay gives each lamp so long. */
const LAMP_MS = 10_000;
/** The first byte of a file. */
const FORMAT = 1;

/** `groupName` where it was chosen through a group. */
export type EnergyExportTarget = { controlId: AddressText; name: string; isLine?: number; groupName?: string };

/** The lamps with a sensor that a row stands for, also those without power. */
export function lampsOf({
  controlId,
  isGroup,
  name,
  isLine,
}: Pick<LampTarget, 'controlId' | 'isGroup' | 'isLine'> & { name: string }): EnergyExportTarget[] {
  if (!isGroup) return [{ controlId: String(controlId), name, isLine }];
  const net = currentNet();
  return (net ? storedUnits(net) : [])
    .filter(unit => unit.group.includes(Number(controlId)) && hasSensor(unit))
    .map(unit => ({ controlId: String(unit.controlId), name: unit.name, isLine: unit.isLine, groupName: name }));
}

const folder = () => ['energy', fileName(constant.USING_NAME)];

/** Where the user finds the files. */
export const exportPlace = () => exportedFiles.placeOf(folder()) ?? I18n.t('downloads_folder');

function nameOfFile({ controlId, name, groupName }: EnergyExportTarget) {
  const group = groupName === undefined ? '' : `${fileName(groupName)}${Platform.OS === 'android' ? '%23' : '#'}`;
  return `${group}${fileName(name)}_${BleUtil.btAddr2Str(controlId)}_${BleUtil.formatDate()}.data`;
}

type Outcome = { file: string } | 'empty' | 'failed';

/** Writes what lamps have recorded into files, one lamp after another, and tells the user how it went. */
export class EnergyExport {
  /** Also when it outlasts its overlay. */
  private isRunning = false;

  constructor(
    private readonly screen: Screen<unknown>,
    private readonly log?: (line: string) => void,
  ) {}

  /** `power` is the rated power in watts. Nothing more happens once the screen is left, `onDone` neither. */
  async run(queue: readonly EnergyExportTarget[], power: number, onDone?: () => void) {
    if (this.isRunning) return;
    this.isRunning = true;
    const hide = this.screen.showLoading(queue.length * LAMP_MS);
    const files: string[] = [];
    const failed: string[] = [];
    for (const [done, lamp] of queue.entries()) {
      if (queue.length > 1 && Loading.tip.value) Loading.progress.set({ done, count: queue.length });
      const outcome = isOffline(lamp) ? 'failed' : await this.exportOne(lamp, power);
      if (outcome === 'failed') failed.push(lamp.name);
      else if (outcome !== 'empty') files.push(outcome.file);
    }
    hide();
    this.isRunning = false;
    // At the end, where the next lamp's success can't take its place.
    if (failed.length > 0) toastLong(`${I18n.t('toast29')}: ${failed.join(', ')}`);
    exportedFiles.offer(folder(), files).catch(() => toastLong(I18n.t('toast29')));
    onDone?.();
  }

  private async exportOne(lamp: EnergyExportTarget, power: number): Promise<Outcome> {
    this.log?.(`获取蓝牙地址:${lamp.controlId}`);
    const fetched = await fetchRecord(this.screen, lamp.controlId);
    if (fetched === 'empty') toastShort(I18n.t('no_data'));
    if (fetched === 'damaged') this.log?.('crc错误');
    if (typeof fetched === 'string') return fetched === 'empty' ? 'empty' : 'failed';

    const file = nameOfFile(lamp);
    const content = BleUtil.byte2HexStr([FORMAT, ...BleUtil.u16(power), ...fetched.trailer, ...fetched.record]);
    try {
      exportedFiles.write(folder(), file, content);
    } catch (error) {
      this.log?.(`存储内容错误:${error instanceof Error ? error.message : error}`);
      return 'failed';
    }
    toastShort(I18n.t('toast28'));
    return { file };
  }
}
