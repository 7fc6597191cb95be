import { isDemoHome } from '../../core/home/homes';
import type { HomeEntry } from '../../core/home/homeTypes';

type HomeRow = { home: HomeEntry; isCurrent: boolean; isNear: boolean };

/** The homes to switch between: the current one, those whose network is around the phone, and the others. */
export function homeRows(homes: readonly HomeEntry[], using: string, nearby: readonly string[]): HomeRow[] {
  const rows = homes.flatMap(home => {
    const netId = String(home.netData[0]?.netId ?? '');
    return netId && !isDemoHome(home) ? [{ home, isCurrent: netId === using, isNear: nearby.includes(netId) }] : [];
  });
  const rank = ({ isCurrent, isNear }: HomeRow) => (isCurrent ? 0 : isNear ? 1 : 2);
  return rows.sort((a, b) => rank(a) - rank(b));
}
