import { bankCard, cardBin, identityCard, type IdCardSide } from '@/api/recognition'
import { pickAndUpload } from './useUpload'

/** Reads a bank card from a photo that the user takes or picks; nothing when the user cancels. */
export async function bankOcr() {
  const [photo] = await pickAndUpload()
  return photo && bankCard({ filePath: photo.filePath })
}

/** The issuing bank of a card. It fails with the code "CHNL10018" when the number is no card number. */
export const bankBin = (bankNo: string) => cardBin({ bankNo })

export const idCardOcr = (filePath: string, picType: IdCardSide) => identityCard({ filePath, picType })
