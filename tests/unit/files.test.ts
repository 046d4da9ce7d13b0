/*
 * Checks work with files against a stubbed fetch: the kind of a path, failing uploads and the
 * picture cache, and with the same stub the search for the task behind an approval link. Each test
 * sets its answers through backEnd before it calls the code, then counts the requests or looks at
 * the toast, the masks and the storage, which the modules share.
 */
import { beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest'
import { getAuditParams, NoAuditTask } from '@/areas/audit/auditParams'
import { masks, Reported, shownToast } from '@/platform/messages'
import { storage } from '@/platform/storage'
import { changeFormBeforeSubmit, kindOf } from '@/utils/files/attachments'
import { getImage } from '@/utils/files/imageCache'
import { setToken } from '@/utils/request'
import { uploadImg, uploadVideo } from '@/utils/files/upload'

/**
 * Returns the spy so that a test can count requests. The wrapper is async, so a rejected answer
 * looks like a fetch that failed.
 */
function backEnd(answer: (url: string) => Response | Promise<Response>) {
  const asked = vi.fn(async (url: string) => answer(url))
  vi.stubGlobal('fetch', asked)
  return asked
}

// The ending is read without regard to case and before the query, so '?sign=1.png' doesn't turn a
// pdf into an image. 'apdf' has no dot, hence no ending, and falls back to image.
test.each([
  ['a/B.PDF', 'pdf'],
  ['https://host/a.pdf?sign=1.png', 'pdf'],
  ['a.xml', 'xml'],
  ['a.docx', 'document'],
  ['a.MOV', 'video'],
  ['a.pdf.png', 'image'],
  ['apdf', 'image'],
])('%s is of the kind %s', (path, kind) => expect(kindOf(path)).toBe(kind))

test('a record without shown groups keeps its submit list', () => {
  const record = { qeltFileRespVos: [], qeltFileDtoList: [{ fileType: '108', filePathList: ['a.jpg'] }] }
  // The empty list of shown groups must not replace the submit list that is already there.
  expect(changeFormBeforeSubmit(record)).toEqual(record)
})

// Success takes both the code '000000' and a filePath: the second row lacks the path, the third
// has another code. Their '操作成功' must not appear as the reason of a failure, so the general
// message is shown.
test.each([
  [{ code: 'FILE01', msg: '文件过大' }, '文件过大'],
  [{ code: '000000', msg: '操作成功', data: {} }, '上传图片失败'],
  [{ code: 200, msg: '操作成功', data: { filePath: 'a.jpg' } }, '上传图片失败'],
  ['<html>', '上传图片失败'],
])('an upload answered with %j fails with a message and leaves no mask', async (answer, message) => {
  // The text '<html>' becomes a quoted JSON string here, so that body can be parsed but holds no
  // object.
  backEnd(() => new Response(JSON.stringify(answer)))
  await expect(uploadImg(new File(['x'], 'a.jpg'))).rejects.toBeInstanceOf(Reported)
  expect(shownToast.value?.text).toBe(message)
  expect(masks.size).toBe(0)
})

test('a large video may take longer than a picture may', async () => {
  vi.useFakeTimers()
  // Registered at once, so the real clock returns even if an expectation fails.
  onTestFinished(() => void vi.useRealTimers())
  // A response body can be read once, so each request gets a response of its own.
  const stored = () => Response.json({ code: '000000', data: { filePath: 'a' } })
  backEnd(() => new Promise((done) => setTimeout(() => done(stored()), 100_000)))
  // allSettled takes hold of both promises before the clock moves, so the picture's rejection is
  // not reported as unhandled.
  const uploads = Promise.allSettled([
    uploadImg(new File(['x'], 'a.jpg')),
    uploadVideo(new File([new Uint8Array(30_000_000)], 'a.mp4')),
  ])
  await vi.advanceTimersByTimeAsync(100_000)
  expect(await uploads).toMatchObject([{ status: 'rejected' }, { status: 'fulfilled' }])
})

describe('the picture cache', () => {
  const picture = () => new Response(new Uint8Array(900))
  // 900 bytes make 1200 base64 characters, four for every three bytes, and zero bytes are written
  // as 'A'.
  const inline = expect.stringMatching(/^data:image\/png;base64,A{1200}$/)
  const kept = () => Object.keys(storage.get<object>('base64List') ?? {})
  beforeEach(() => storage.remove('base64List').then(() => {}))

  test('downloads once and holds the newest fifty', async () => {
    const asked = backEnd(picture)
    // p0 to p50 are 51 pictures, one more than is kept. p1 is then served without a request, so
    // the count stays at 51, while p0 has given way.
    for (let number = 0; number <= 50; number++) await getImage(`p${number}`)
    expect(await getImage('p1')).toEqual(inline)
    expect(asked).toHaveBeenCalledTimes(51)
    expect(kept()).toHaveLength(50)
    expect(kept()).not.toContain('p0')
  })

  // The refusal is longer than the 900 bytes of a picture here, so a check of the length alone
  // would let it through.
  test.each([
    ['too short', () => new Response('x')],
    ['a long refusal', () => Response.json({ code: 500, msg: 'x'.repeat(2000) })],
    ['lost', () => Promise.reject(new TypeError('offline'))],
  ])('gives the placeholder for an answer that is %s, and keeps nothing', async (_, answer) => {
    backEnd(answer)
    expect(await getImage('p')).not.toContain('image/png')
    expect(kept()).toEqual([])
  })

  test('makes room on a full disk', async () => {
    backEnd(picture)
    const disk = new Map<string, string>()
    vi.stubGlobal('localStorage', {
      // Three pictures of 1200 characters can't fit into 3000. The older ones have to give way to
      // c, and each call still returns its picture.
      setItem(key: string, value: string) {
        if (value.length > 3000) throw new Error('full')
        disk.set(key, value)
      },
    })
    for (const path of ['a', 'b', 'c']) expect(await getImage(path)).toEqual(inline)
    expect(Object.keys(JSON.parse(disk.get('base64List')!))).toEqual(['c'])
  })

  test('keeps nothing that arrives for a former session', async () => {
    // The token changes while the download is under way, so the picture arrives in another session
    // and must not enter its store.
    backEnd(() => setToken('next user').then(picture))
    await getImage('p')
    expect(kept()).toEqual([])
  })
})

describe('the task of an approval link', () => {
  const tasks = (ordTaskStatus: string | undefined, content: object[]) =>
    backEnd((url) =>
      Response.json({ code: '000000', data: url.includes('flowTask') ? { ordTaskStatus } : { content } }),
    )

  // A link that names its type needs no request. Otherwise the status gives the type and the first
  // row the ordTaskId, while a msgKey in the link wins over that of the row.
  test.each([
    [{ flowTaskId: '7', type: 'C' }, { flowTaskId: '7', type: 'C' }, 0],
    [{ flowTaskId: '7' }, { ordTaskId: '1', type: 'P', msgKey: 'row' }, 2],
    [{ flowTaskId: '7', msgKey: 'link' }, { ordTaskId: '1', type: 'P', msgKey: 'link' }, 2],
  ])('%j gives %j', async (query, task, requests) => {
    const asked = tasks('P', [{ ordTaskId: '1', msgKey: 'row' }, { ordTaskId: '2' }])
    expect(await getAuditParams(query)).toEqual(task)
    expect(asked).toHaveBeenCalledTimes(requests)
  })

  // The counts show where the search ends: before any request without a flowTaskId, after the
  // first without a status, after the second without rows.
  test.each([
    [{}, 'P', 0],
    [{ flowTaskId: '7' }, undefined, 1],
    [{ flowTaskId: '7' }, 'P', 2],
  ])('%j with the status %s and no rows fails', async (query, status, requests) => {
    const asked = tasks(status, [])
    await expect(getAuditParams(query)).rejects.toBeInstanceOf(NoAuditTask)
    expect(asked).toHaveBeenCalledTimes(requests)
  })
})
