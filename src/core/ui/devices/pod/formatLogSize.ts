import { HVMath } from '#core/math/HVMath';
import { Strings } from '#core/resources/Strings';
import { format } from '#core/utils/format';

/** Such as "1.5 kb". */
export const formatLogSize = (bytes: number): string =>
  format(Strings.get('PHONE_LOG_SIZE_TEMPLATE'), { used: HVMath.iround(bytes / 1024) });
