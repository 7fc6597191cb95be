import type { ComponentProps } from 'react';
import { CurtainIconUtil } from '../../../core/theme/CurtainIconUtil';
import { CurtainCard } from '../../common/cards/CurtainCard';

type Props = Pick<ComponentProps<typeof CurtainCard>, 'name' | 'position' | 'onMove' | 'onDraw' | 'onStop'> & {
  pid?: number;
  cid?: number;
};

/** The card of a curtain, with the pictures of its product. */
export const MotorCard = ({ pid, cid, ...card }: Props) => (
  <CurtainCard
    {...card}
    picture={CurtainIconUtil.initImg(pid, card.position ?? 0, cid)}
    pictures={[CurtainIconUtil.initOnImg(pid, cid), CurtainIconUtil.initOffImg(pid, cid)]}
  />
);
